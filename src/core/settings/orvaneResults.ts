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

/** In automatic mode, whether the message takes the result along. It goes out in any case. */
export function shouldProceedWithAutoOrvane(result: OrvaneMetadata | null | undefined): boolean {
  return Boolean(result?.encrypted && result.entities?.length);
}
