import { randomUUID } from 'node:crypto';
import type { ServerResponse } from 'node:http';
import { crc32 } from 'node:zlib';
import { pieceEnd } from '../values.ts';

const CHUNK_THRESHOLD = 32_768;
const CHUNK_SIZE = 24_576;
const KEEP_ALIVE_MS = 15_000;

type Chunk = { batchId: string; seq: number; total: number; data: string; checksum: number; event: string };

/** One open answer of type text/event-stream. Writing to a closed one does nothing. */
export class EventStream {
  readonly #response: ServerResponse;
  #eventsLeft: number;

  constructor(response: ServerResponse, cutAfterEvents = Infinity) {
    this.#response = response;
    this.#eventsLeft = cutAfterEvents;
    response.writeHead(200, { 'Content-Type': 'text/event-stream' }).flushHeaders();
    const keepAlive = setInterval(() => this.isOpen && response.write(': keep-alive\n\n'), KEEP_ALIVE_MS).unref();
    this.onClose(() => clearInterval(keepAlive));
    if (cutAfterEvents <= 0) this.close();
  }

  get isOpen(): boolean {
    return !this.#response.writableEnded && !this.#response.destroyed;
  }

  send(event: string, data: unknown): void {
    const text = JSON.stringify(data);
    if (text.length <= CHUNK_THRESHOLD) this.sendText(event, text);
    else for (const chunk of splitIntoChunks(event, text, CHUNK_SIZE)) this.#sendChunk(chunk);
  }

  /** Sends the event in pieces, last first, one of them with a wrong checksum; `resend` sends that one again, intact. */
  sendScrambled(event: string, data: unknown, { resend }: { resend: boolean }): void {
    const text = JSON.stringify(data);
    const chunks = splitIntoChunks(event, text, Math.min(CHUNK_SIZE, Math.ceil(text.length / 4)));
    const [damaged, ...others] = chunks.reverse();
    if (!damaged) return;
    this.#sendChunk({ ...damaged, checksum: (damaged.checksum + 1) >>> 0 });
    for (const chunk of others) this.#sendChunk(chunk);
    if (resend) this.#sendChunk(damaged);
  }

  sendText(event: string, text: string): void {
    if (!this.isOpen) return;
    this.#response.write(`event: ${event}\ndata: ${text}\n\n`);
    this.#eventsLeft -= 1;
    if (this.#eventsLeft <= 0) this.close();
  }

  close(): void {
    if (this.isOpen) this.#response.end();
  }

  /** Also runs when the caller has gone already, as after a delayed start. */
  onClose(listener: () => void): void {
    if (this.#response.destroyed) listener();
    else this.#response.once('close', listener);
  }

  #sendChunk(chunk: Chunk): void {
    this.sendText('chunk', JSON.stringify(chunk));
  }
}

function splitIntoChunks(event: string, text: string, size: number): Chunk[] {
  const pieces: string[] = [];
  for (let start = 0; start < text.length;) {
    const end = pieceEnd(text, start, size);
    pieces.push(text.slice(start, end));
    start = end;
  }
  const batchId = randomUUID();
  return pieces.map((data, seq) => ({ batchId, seq, total: pieces.length, data, checksum: crc32(data), event }));
}
