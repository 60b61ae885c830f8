import { sendJson } from '@/api/client/apiRequest';
import { readOrvaneAnswer } from '@/core/orvane/readOrvaneAnswer';
import type { OrvaneCheckOptions, OrvaneMetadata } from '@/core/orvane/types';

/** Has the portal look for personal data and biased wording. Null for a blank text and for any failure. */
export async function detectOrvaneEntities(
  text: string,
  { detectPII, detectBiases }: OrvaneCheckOptions,
): Promise<OrvaneMetadata | null> {
  const body = { text: text.trim(), options: { detect_pii: detectPII, detect_biases: detectBiases } };
  if (!body.text) return null;
  try {
    return readOrvaneAnswer(await sendJson('POST', '/api/orvane/encrypt', body));
  } catch {
    return null;
  }
}
