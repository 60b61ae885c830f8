export const MEDIA_RUN_TYPES = ['image', 'music', 'video'] as const;

export type MediaRunType = (typeof MEDIA_RUN_TYPES)[number];

/** Also accepts the names of the studio's tabs. */
export function normalizeMediaRunType(value: unknown): MediaRunType | undefined {
  if (value === 'images') return 'image';
  if (value === 'videos') return 'video';
  return MEDIA_RUN_TYPES.find((type) => type === value);
}

/** The first value that is a non-empty string or a number, as a string; else "". The portal sends ids as either. */
export function firstIdText(...values: unknown[]): string {
  const texts = values.map((value) => (typeof value === 'string' || typeof value === 'number' ? String(value) : ''));
  return texts.find(Boolean) ?? '';
}
