import fc from 'fast-check';
import { expect, test } from 'vitest';
import type { ChatMessage } from '@/core/messages/types';
import { buildMessageRows, type MessageRow } from './buildMessageRows';

/** Ids that begin with "q" are questions, all others answers. */
function message(id: string, fields: Partial<ChatMessage> = {}): ChatMessage {
  return { role: id.startsWith('q') ? 'user' : 'assistant', content: id, metadata: { id }, ...fields };
}

function keysAfter(...versions: string[][]): string[] {
  let rows: MessageRow[] = [];
  for (const ids of versions)
    rows = buildMessageRows({ messages: ids.map((id) => message(id)), isStreaming: false }, rows);
  return rows.map((row) => row.key);
}

test('a message without an id is keyed by its place', () => {
  expect(keysAfter(['q1', ''])).toEqual(['q1', 'msg-1']);
});

test('an answer keeps its row from placeholder to stored version, and the next placeholder gets another', () => {
  const turn = [
    ['q1', 'placeholder'],
    ['q1', 'finished'],
    ['q1', 'stored'],
  ];
  expect(keysAfter(...turn)).toEqual(['q1', 'placeholder']);
  expect(keysAfter(...turn, ['q1', 'stored', 'q2', 'placeholder'])).toEqual([
    'q1',
    'placeholder',
    'q2',
    'placeholder#3',
  ]);
});

test('a message that moves takes its row along', () => {
  expect(keysAfter(['q1', 'a1', 'q2', 'a2'], ['q2', 'a2'])).toEqual(['q2', 'a2']);
  expect(keysAfter(['q2', 'a2'], ['q1', 'a1', 'q2', 'a2'])).toEqual(['q1', 'a1', 'q2', 'a2']);
});

test('keys are unique whatever ids come, go or repeat', () => {
  const ids = fc.array(fc.constantFrom('q1', 'q2', 'a1', 'a2', 'a1#1', ''));
  fc.assert(
    fc.property(fc.array(ids), (versions) => {
      const keys = keysAfter(...versions);
      expect(new Set(keys).size).toBe(keys.length);
    }),
  );
});

test.each([
  { ids: ['q1', 'a1', 'q2', 'a2'], isStreaming: true, index: undefined, streaming: [3] },
  { ids: ['q1', 'a1', 'q2', 'a2'], isStreaming: true, index: 1, streaming: [1] },
  { ids: ['q1', 'a1', 'q2'], isStreaming: true, index: undefined, streaming: [] },
  { ids: ['q1', 'a1'], isStreaming: false, index: 1, streaming: [] },
])(
  'of $ids with index $index and streaming $isStreaming, $streaming stream',
  ({ ids, isStreaming, index, streaming }) => {
    const rows = buildMessageRows({
      messages: ids.map((id) => message(id)),
      isStreaming,
      streamingMessageIndex: index,
    });
    expect(rows.filter((row) => row.isStreaming).map((row) => row.index)).toEqual(streaming);
  },
);

test.each<[Partial<ChatMessage>, number]>([
  [{}, 2],
  [{ durableStreamingStatus: 'streaming' }, 0],
  [{ content: ' ' }, 0],
  [{ content: '', partialText: 'Half', durableStreamingStatus: 'interrupted' }, 2],
])('with a last answer of %j, row %i alone offers to share', (fields, index) => {
  const rows = buildMessageRows({
    messages: [message('a1'), message('q2'), message('a2', fields)],
    isStreaming: false,
  });
  expect(rows.filter((row) => row.carriesConversationActions).map((row) => row.index)).toEqual([index]);
});
