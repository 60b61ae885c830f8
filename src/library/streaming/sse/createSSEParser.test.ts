import { afterEach, describe, expect, test, vi } from 'vitest';
import { crc32 } from '@/core/streaming/sse/crc32';
import { createSSEParser, type SSEParserOptions } from '@/core/streaming/sse/createSSEParser';
import type { StreamEvent } from '@/core/streaming/types';
import { parseSseText } from './parseSseText';
import { splitIntoChunks } from './splitIntoChunks';

afterEach(() => void vi.useRealTimers());

function listen(options: Partial<SSEParserOptions> = {}) {
  const events: StreamEvent[] = [];
  const problems: string[] = [];
  const parser = createSSEParser({
    onEvent: (event) => events.push(event),
    onError: (_, { reason }) => problems.push(reason),
    ...options,
  });
  return { ...parser, events, problems, heard: () => events.map(({ type, data }) => [type, data]) };
}

test.each<[string, string, unknown[][]]>([
  ['joined data lines', 'data: a\ndata:b\n\n', [['message', 'a\nb']]],
  ['a type without data is forgotten', 'event: x\n\ndata: a\n\n', [['message', 'a']]],
  ['empty data lines in front', 'data:\ndata: x\n\n', [['message', 'x']]],
  ['CR LF, comments and ids', ': hi\r\nid: 1\r\nevent:  x \r\ndata: {}\r\n\r\n', [['x', {}]]],
  ['a lone CR is no line end', 'data: a\rb\n\n', [['message', 'a\rb']]],
  ['JSON across an empty line', 'event: x\ndata: {"a":\n\ndata: "}"}\n\n', [['x', { a: '}' }]]],
  ['a last event without its empty line', 'data: a', [['message', 'a']]],
  ['JSON that the stream leaves open', 'data: [1', []],
])('%s, wherever the text is cut', (_, stream, expected) => {
  for (let cut = 0; cut <= stream.length; cut += 1) {
    const parser = listen();
    parser.feed(stream.slice(0, cut));
    parser.feed(stream.slice(cut));
    parser.flush();
    expect(parser.heard()).toEqual(expected);
    expect(parser.problems).toEqual([]);
  }
});

test.each([
  [true, [['message', '{no}']]],
  [false, []],
])('balanced non-JSON is reported; raw fallback %s', (fallbackToRaw, expected) => {
  const parser = listen({ fallbackToRaw });
  parser.feed('data: {no}\n\n');
  expect([parser.heard(), parser.problems]).toEqual([expected, ['json-parse']]);
});

test('JSON that never closes is given up after a minute, and later events get through', () => {
  vi.useFakeTimers();
  const parser = listen();
  parser.feed('data: {"a":\n\n');
  vi.advanceTimersByTime(60_001);
  parser.checkPendingTimeout();
  parser.feed('data: {}\n\n');
  expect([parser.heard(), parser.problems]).toEqual([[['message', {}]], ['incomplete-timeout']]);
});

test('an endless line keeps only its end', () => {
  const parser = listen({ maxBufferSize: 16 });
  parser.feed(`${'x'.repeat(20)}data: ab`);
  parser.flush();
  expect([parser.heard(), parser.problems]).toEqual([[['message', 'ab']], ['buffer-trim']]);
});

test("the consumer's failure is not taken for bad JSON", () => {
  const parser = listen({
    onEvent() {
      throw new Error('mine');
    },
  });
  expect(() => parser.feed('data: {}\n\n')).toThrow('mine');
  expect(parser.problems).toEqual([]);
});

describe('a large event in pieces', () => {
  const pieces = splitIntoChunks('{"text":"größer"}', 6);
  const piece = (seq: number, changes = {}) => {
    const data = pieces[seq] ?? '';
    const record = { batchId: 'b', seq, total: 3, data, checksum: crc32(data), event: 'snapshot', ...changes };
    return `event: chunk\ndata: ${JSON.stringify(record)}\n\n`;
  };

  test('arrives whole in any order, past repeats and bad pieces', () => {
    const parser = listen();
    const bad = piece(1, { checksum: 1 }) + piece(1, { total: 4 }) + piece(3) + 'event: chunk\ndata: []\n\n';
    parser.feed(piece(2) + piece(2) + piece(0) + bad + piece(1));
    expect(parser.events).toMatchObject([{ type: 'snapshot', data: { text: 'größer' }, chunked: true }]);
    expect(parser.problems).toEqual(['checksum', 'total-mismatch', 'invalid-fields', 'invalid-payload']);
  });

  test('is dropped when it has waited for a minute', () => {
    vi.useFakeTimers();
    const parser = listen();
    parser.feed(piece(0) + piece(1));
    vi.advanceTimersByTime(61_000);
    parser.feed(piece(0, { batchId: 'other' }) + piece(2));
    expect([parser.events, parser.problems]).toEqual([[], ['expired']]);
  });

  test('is checked with the standard CRC-32', () => {
    expect([crc32(''), crc32('123456789')]).toEqual([0, 0xcbf43926]);
  });
});

test('parseSseText keeps ids and retry values, and skips blocks that say nothing', () => {
  expect(parseSseText('retry: 3000\n\n: hi\n\nevent: x\nid: 7\ndata: a:b\ndata\n')).toEqual([
    { retry: 3000, data: '' },
    { event: 'x', id: '7', data: 'a:b\n' },
  ]);
});
