import type { StreamEvent, StreamProblem } from '@/core/streaming/types';
import { asText, isRecord } from '@/core/values/narrow';
import { crc32 } from './crc32';

export const EXCERPT_LENGTH = 200;

/** Pieces are kept in a map, not an array, so that the sender's `total` can't decide how much memory is used. */
type Batch = { type: string; total: number; pieces: Map<number, string>; createdAt: number };

type AssemblerOptions = {
  maxAgeMs: number;
  onEvent: (event: StreamEvent) => void;
  onError: (error: unknown, problem: StreamProblem) => void;
};

const isWhole = (value: unknown): value is number => Number.isInteger(value);

/** Puts a large event together from its "chunk" pieces, which may come in any order and more than once. */
export function createChunkAssembler({ maxAgeMs, onEvent, onError }: AssemblerOptions) {
  const batches = new Map<string, Batch>();

  function refuse(message: string, problem: StreamProblem): void {
    onError(new Error(message), { type: 'chunk', ...problem });
  }

  function sweepExpired(now: number): void {
    for (const [id, batch] of batches) {
      if (now - batch.createdAt <= maxAgeMs) continue;
      batches.delete(id);
      refuse('SSE chunk batch expired', { reason: 'expired' });
    }
  }

  function deliver({ type, total, pieces }: Batch): void {
    const rawData = Array.from({ length: total }, (_, seq) => pieces.get(seq)).join('');
    let data: unknown;
    try {
      data = JSON.parse(rawData);
    } catch (error) {
      return onError(error, { type, rawData, reason: 'chunk-parse' });
    }
    onEvent({ type, data, rawData, chunked: true });
  }

  function add(piece: unknown): void {
    if (!isRecord(piece) || typeof piece.batchId !== 'string') {
      return refuse('Invalid chunk payload', { reason: 'invalid-payload' });
    }
    const { batchId, data, seq, total, checksum } = piece;
    if (typeof data !== 'string' || !isWhole(seq) || !isWhole(total) || seq < 0 || seq >= total) {
      return refuse('Invalid chunk payload fields', { reason: 'invalid-fields' });
    }
    if (typeof checksum === 'number' && checksum !== crc32(data)) {
      return refuse('Chunk checksum mismatch', { reason: 'checksum', data: data.slice(0, EXCERPT_LENGTH) });
    }

    const now = Date.now();
    const type = asText(piece.event) || 'message';
    const batch = batches.get(batchId) ?? { type, total, pieces: new Map<number, string>(), createdAt: now };
    if (batch.total !== total) return refuse('Chunk total mismatch', { reason: 'total-mismatch' });
    if (!batch.pieces.has(seq)) batch.pieces.set(seq, data);
    batches.set(batchId, batch);

    sweepExpired(now);
    if (batch.pieces.size < total) return;
    batches.delete(batchId);
    deliver(batch);
  }

  return { add, clear: () => batches.clear() };
}
