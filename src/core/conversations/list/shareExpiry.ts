export const SHARE_EXPIRIES = ['day1', 'day7', 'indefinite'] as const;

export type ShareExpiry = (typeof SHARE_EXPIRIES)[number];

const DAYS = { day1: 1, day7: 7 };

/** Counts calendar days, so a link ends at the clock time it was made at, also across a daylight-saving change. */
export function resolveShareExpiryDate(expiry: ShareExpiry, now: Date): Date | undefined {
  if (expiry === 'indefinite') return undefined;
  const end = new Date(now);
  end.setDate(end.getDate() + DAYS[expiry]);
  return end;
}
