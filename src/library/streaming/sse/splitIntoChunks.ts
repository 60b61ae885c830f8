/** A sender cuts an event longer than the threshold into pieces of this size. */
export const SSE_CHUNK_THRESHOLD = 32768;
export const SSE_CHUNK_SIZE = 24576;

export function splitIntoChunks(text: string, size = SSE_CHUNK_SIZE): string[] {
  if (!Number.isInteger(size) || size <= 0) throw new RangeError('The chunk size must be a positive whole number.');
  return Array.from({ length: Math.ceil(text.length / size) }, (_, at) => text.slice(at * size, (at + 1) * size));
}
