/**
 * Turns the text of an event stream, fed in pieces of any size, into events.
 *
 * Two things go beyond the standard framing. JSON that an empty line interrupts is held, and the data lines
 * that follow continue it, until it closes or `checkPendingTimeout` gives it up. And events of the type "chunk"
 * are pieces of one large event. A problem is reported and reading goes on; what `onEvent` throws is the caller's.
 */
import type { StreamEvent, StreamProblem } from '@/core/streaming/types';
import { createChunkAssembler, EXCERPT_LENGTH } from './createChunkAssembler';
import { createLineSplitter } from './createLineSplitter';
import { isScanClosed, scanJson, type JsonScan } from './scanJson';

export type SSEParserOptions = {
  onEvent: (event: StreamEvent) => void;
  onError?: (error: unknown, problem: StreamProblem) => void;
  parseJson?: boolean;
  enableChunkReassembly?: boolean;
  /** Deliver what looks like JSON and isn't as text, after reporting it. */
  fallbackToRaw?: boolean;
  maxBufferSize?: number;
  maxChunkAgeMs?: number;
};

export type SSEParser = {
  feed: (text: string) => void;
  flush: () => void;
  reset: () => void;
  checkPendingTimeout: () => void;
};

const DEFAULT_TYPE = 'message';
const SPACE = 32;
const OPENING_BRACE = 123;

const looksLikeJson = (text: string) => text.charCodeAt(0) === OPENING_BRACE || /^\s*[[{]/.test(text);

/** `startsWith` with a position takes several times as long, and this runs for every line. */
function hasField(text: string, start: number, name: string): boolean {
  for (let at = 0; at < name.length; at += 1) if (text.charCodeAt(start + at) !== name.charCodeAt(at)) return false;
  return true;
}

const fieldValue = (text: string, start: number, end: number) =>
  text.slice(text.charCodeAt(start) === SPACE ? start + 1 : start, end);

export function createSSEParser(options: SSEParserOptions): SSEParser {
  const { onEvent, onError = () => undefined, parseJson = true, enableChunkReassembly = true } = options;
  const { fallbackToRaw = true, maxBufferSize = 2_097_152, maxChunkAgeMs = 60_000 } = options;

  let type = DEFAULT_TYPE;
  let data = '';
  let held: { since: number; scan: JsonScan } | undefined;

  const chunks = createChunkAssembler({ maxAgeMs: maxChunkAgeMs, onEvent, onError });
  const lines = createLineSplitter({
    maxBufferSize,
    onLine: readLine,
    onTrim: () => onError(new Error('SSE buffer trimmed to prevent memory growth'), { reason: 'buffer-trim' }),
  });

  function startNextEvent(): void {
    type = DEFAULT_TYPE;
    data = '';
    held = undefined;
  }

  function addData(value: string): void {
    data = data === '' ? value : `${data}\n${value}`;
    if (held) held.scan = scanJson(`\n${value}`, held.scan);
  }

  function deliverAsText(): void {
    onEvent({ type, data, rawData: data });
  }

  /** Parsing comes first, since nearly all data is sound: only what fails is scanned for open brackets. */
  function deliverAsJson(): 'delivered' | 'held' {
    let value: unknown;
    try {
      value = JSON.parse(data);
    } catch (error) {
      const scan = scanJson(data);
      if (!isScanClosed(scan)) {
        held = { since: Date.now(), scan };
        return 'held';
      }
      onError(error, { type, data, rawData: data, reason: 'json-parse' });
      if (fallbackToRaw) deliverAsText();
      return 'delivered';
    }
    if (type === 'chunk' && enableChunkReassembly) chunks.add(value);
    else onEvent({ type, data: value, rawData: data, chunked: false });
    return 'delivered';
  }

  function endEvent(): void {
    if (held && !isScanClosed(held.scan)) return;
    if (data !== '') {
      if (!parseJson || !looksLikeJson(data)) deliverAsText();
      else if (deliverAsJson() === 'held') return;
    }
    startNextEvent();
  }

  function readLine(text: string, start: number, end: number): void {
    if (start === end) endEvent();
    else if (hasField(text, start, 'data:')) addData(fieldValue(text, start + 'data:'.length, end));
    else if (hasField(text, start, 'event:'))
      type = fieldValue(text, start + 'event:'.length, end).trim() || DEFAULT_TYPE;
  }

  return {
    feed: lines.feed,
    flush() {
      if (lines.hasRest()) lines.feed('\n');
      endEvent();
      startNextEvent();
    },
    reset() {
      lines.clear();
      chunks.clear();
      startNextEvent();
    },
    checkPendingTimeout() {
      if (!held || Date.now() - held.since <= maxChunkAgeMs) return;
      const problem: StreamProblem = { type, data: data.slice(0, EXCERPT_LENGTH), reason: 'incomplete-timeout' };
      startNextEvent();
      onError(new Error('Incomplete JSON payload timed out'), problem);
    },
  };
}
