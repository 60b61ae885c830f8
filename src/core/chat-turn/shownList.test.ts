import { describe, expect, test } from 'vitest';
import { answer, contents, user } from '@/core/messages/messages.fixtures';
import { withoutSentText } from './composerTexts';
import { planResume } from './planResume';
import { mergeReadIntoRunningTurn } from './shownList';

const [q1, q2, elsewhere] = [user('q1', { nodeId: '1' }), user('q2', { nodeId: '2' }), user('x', { nodeId: 'x' })];
const a1 = answer('A1', { nodeId: 'a1' });

describe('a read during an answer', () => {
  test.each([
    ['that lacks the question changes nothing', [q1, a1, elsewhere], ['q1', 'A1', 'q2']],
    ['that has the finished answer leaves it to the stream', [q1, a1, q2, answer('A2')], ['q1', 'A1', 'q2']],
    ['brings what another device added', [q1, a1, elsewhere, answer('X'), q2], ['q1', 'A1', 'x', 'X', 'q2']],
  ])('%s', (_name, stored, texts) => expect(contents(mergeReadIntoRunningTurn(stored, [q1, a1, q2]))).toEqual(texts));

  test("replaces the client's copy of an earlier answer that was stored with another text", () => {
    expect(contents(mergeReadIntoRunningTurn([q1, a1, q2], [q1, answer('Stopped'), q2]))).toEqual(['q1', 'A1', 'q2']);
  });

  test.each([[[q1, a1, q2]], [[q1, answer('New', { nodeId: 'new' })]]])('keeps a regenerate in its place', (stored) => {
    const shown = [q1, answer('', { nodeId: 'a1', metadata: { regenerating: true } }), q2];
    expect(mergeReadIntoRunningTurn(stored, shown, { nodeId: 'a1', targetIndex: 1 })).toEqual(shown);
  });
});

const growing = answer('Gro', { nodeId: 'g', durableStreamingStatus: 'streaming' });

test.each([
  ['a send', [q1, a1, q2], '2', ['q1', 'A1', 'q2'], undefined],
  ['a send that is stored while it grows', [q1, a1, q2, growing], undefined, ['q1', 'A1', 'q2'], undefined],
  ['a regenerate', [q1, a1, q2, answer('A2')], '1', ['q1', 'A1', 'q2', 'A2'], a1],
  [
    'a regenerate that is stored while it grows',
    [{ ...q1, responses: [a1, growing] }, growing],
    '1',
    ['q1'],
    undefined,
  ],
  ['a turn of an unknown question', [q1, a1], 'other', ['q1', 'A1'], undefined],
])('%s is resumed in its place', (_name, stored, trigger, texts, oldAnswer) => {
  const plan = planResume(stored, trigger);
  expect([contents(plan.messages), plan.oldAnswer, plan.messages.at(-1)?.responses]).toEqual([
    texts,
    oldAnswer,
    undefined,
  ]);
});

test.each([
  [' Hello \n', ''],
  ['Hello and more ', 'and more '],
  ['Rewritten', 'Rewritten'],
])('of %j the sent "Hello" leaves %j', (text, rest) => expect(withoutSentText(text, 'Hello')).toBe(rest));
