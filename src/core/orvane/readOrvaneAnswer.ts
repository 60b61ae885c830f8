import { asRecord, asText, finiteNumber, isRecord, textsIn } from '@/core/values/narrow';
import type { OrvaneMetadata } from './types';

/** The record for the portal's answer, or null for one that can't be read: that must not pass for "nothing found". */
export function readOrvaneAnswer(answer: unknown): OrvaneMetadata | null {
  if (!isRecord(answer)) return null;
  const listed = answer.entities ?? [];
  if (!Array.isArray(listed) || !listed.every(isRecord)) return null;

  const entities = listed.map((entity) => ({
    text: asText(entity.text) ?? '',
    replacementId: asText(entity.replacementId) ?? '',
    type: asText(entity.type) ?? '',
    source: asText(entity.source) ?? '',
  }));
  const metadata = asRecord(answer.metadata);
  return {
    encrypted: entities.length > 0,
    entities,
    entitiesDetected: finiteNumber(metadata?.entitiesDetected) ?? entities.length,
    types: textsIn(metadata?.types),
    processingTimeMs: finiteNumber(metadata?.processingTimeMs) ?? 0,
    timestamp: new Date().toISOString(),
  };
}
