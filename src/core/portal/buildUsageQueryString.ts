import { DAY_MS } from '@/core/time/units';

const DEFAULT_PERIOD_DAYS = 30;
const PERIOD_DAYS = new Map([
  ['7d', 7],
  ['30d', 30],
  ['90d', 90],
]);

/** The date range of a usage period that ends at `now`. */
export function buildUsageQueryString(periodId: string, now: number): string {
  const days = PERIOD_DAYS.get(periodId) ?? DEFAULT_PERIOD_DAYS;
  return new URLSearchParams({
    start_date: new Date(now - days * DAY_MS).toISOString(),
    end_date: new Date(now).toISOString(),
  }).toString();
}
