import type { OrvaneMetadata } from '@/core/orvane/types';

/** What the confirmation sheet shows when the check gave nothing. */
export function emptyOrvanePreviewMetadata(): OrvaneMetadata {
  return {
    encrypted: false,
    entities: [],
    entitiesDetected: 0,
    types: [],
    processingTimeMs: 0,
    timestamp: new Date().toISOString(),
  };
}

export function shouldProceedWithAutoOrvane(result: OrvaneMetadata | null | undefined): boolean {
  return Boolean(result?.encrypted && result.entities?.length);
}

/**
 * The JSON text that maps each found text to its replacement; null when nothing is replaced.
 * @public
 */
export function formatOrvaneForBackend(result: OrvaneMetadata | null | undefined): string | null {
  if (!result || !shouldProceedWithAutoOrvane(result)) return null;
  return JSON.stringify(Object.fromEntries(result.entities.map(({ text, replacementId }) => [text, replacementId])));
}
