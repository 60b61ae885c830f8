/** Up to nine base-36 characters. Good for uniqueness only, never for a secret. */
export function randomSuffix(): string {
  return Math.random().toString(36).slice(2, 11);
}
