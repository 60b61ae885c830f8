import type { OrvaneMetadata } from '@/core/orvane/types';
import { shouldProceedWithAutoOrvane } from '@/core/settings/orvaneResults';

/** The JSON text that maps each found text to its replacement; null when nothing is replaced. */
export function formatOrvaneForBackend(result: OrvaneMetadata | null | undefined): string | null {
  if (!result || !shouldProceedWithAutoOrvane(result)) return null;
  return JSON.stringify(Object.fromEntries(result.entities.map(({ text, replacementId }) => [text, replacementId])));
}
