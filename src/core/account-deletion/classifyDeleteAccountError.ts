import { asRecord, asText } from '@/core/values/narrow';

/** The portal answers 403 both for too many attempts and when it doesn't offer deletion at all. */
export function classifyDeleteAccountError(error: unknown): 'generic' | 'rateLimited' | 'notAvailable' {
  const failure = asRecord(error);
  if (failure?.status !== 403) return 'generic';
  const payload = asRecord(failure.payload);
  const texts = [payload?.error, payload?.message, failure.message].flatMap((text) => asText(text) ?? []);
  const isRateLimit = payload?.retryAfter != null || texts.join(' ').toLowerCase().includes('rate limit');
  return isRateLimit ? 'rateLimited' : 'notAvailable';
}
