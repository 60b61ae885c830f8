import { describe, expect, test } from 'vitest';
import type { ChatOperation } from '@/core/dialog/types';
import { answer, contents, user } from '@/core/messages/messages.fixtures';
import type { ChatMessage } from '@/core/messages/types';
import { withoutSentText } from './composerTexts';
import { planResume } from './planResume';
import { regenerationOf } from './regeneration';
import { placeLocalMessages, type LocalMessage } from './shownList';

const [q1, q2, elsewhere] = [user('q1', { nodeId: '1' }), user('q2', { nodeId: '2' }), user('x', { nodeId: 'x' })];
const a1 = answer('A1', { nodeId: 'a1' });

const sent = (userMessage: ChatMessage, operation?: ChatOperation): LocalMessage => ({
  kind: 'question',
  send: { userMessage, operation },
});
const answerTo = (question: ChatMessage, message?: ChatMessage): LocalMessage => ({
  kind: 'answer',
  question,
  message,
});

describe('the list while an answer is on its way', () => {
  test.each([
    ['of a read without the question', [q1, a1], ['q1', 'A1', 'q2']],
    ['of a read that has the answer already', [q1, a1, q2, answer('A2')], ['q1', 'A1', 'q2']],
    ['of a read with what another device added', [q1, a1, elsewhere, answer('X')], ['q1', 'A1', 'x', 'X', 'q2']],
  ])('%s ends with the question', (_name, stored, texts) =>
    expect(contents(placeLocalMessages(stored, [sent(q2), answerTo(q2)]))).toEqual(texts),
  );

  test('keeps the finished answer before a newer question', () => {
    const local = [sent(q1), answerTo(q1, answer('Mine')), sent(q2), answerTo(q2)];
    for (const stored of [[], [q1], [q1, a1]]) {
      expect(contents(placeLocalMessages(stored, local))).toEqual(['q1', 'Mine', 'q2']);
    }
  });

  test.each([[[q1, a1, q2]], [[q1, answer('New', { nodeId: 'new' }), q2]]])(
    'keeps a regenerate in its place',
    (stored) => {
      const message = answer('', { nodeId: 'a1', metadata: { regenerating: true } });
      const local: LocalMessage = { kind: 'answer', question: q1, target: { nodeId: 'a1', targetIndex: 1 }, message };
      expect(placeLocalMessages(stored, [local])).toEqual([q1, message, q2]);
    },
  );
});

const growing = answer('Gro', { nodeId: 'g', durableStreamingStatus: 'streaming' });
const versions = { ...q1, responses: [a1, growing] };

test.each([
  ['a send', [q1, a1, q2], '2', { question: q2 }, ['q1', 'A1', 'q2', '…']],
  ['a send that is stored while it grows', [q1, a1, q2, growing], undefined, { question: q2 }, ['q1', 'A1', 'q2', '…']],
  ['a regenerate', [q1, a1, q2, answer('A2')], '1', { question: q1, oldAnswer: a1 }, ['q1', '…', 'q2', 'A2']],
  ['a regenerate that is stored while it grows', [versions, growing], '1', { question: versions }, ['q1', '…']],
  ['a turn of an unknown question', [q1, a1], 'other', {}, ['q1', 'A1', '…']],
  ['a turn of an unknown question that is stored while it grows', [a1, growing], 'other', {}, ['A1', '…']],
])('%s is resumed in its place', (_name, stored, trigger, plan, texts) => {
  expect(planResume(stored, trigger)).toEqual(plan);
  const { question, oldAnswer }: ReturnType<typeof planResume> = plan;
  const target = oldAnswer && regenerationOf(stored, oldAnswer)?.target;
  const shown = placeLocalMessages(stored, [{ kind: 'answer', question, target, message: answer('…') }]);
  expect(contents(shown)).toEqual(texts);
  expect(shown.at(-2)?.responses).toBeUndefined();
});

test.each([
  [' Hello \n', ''],
  ['Hello and more ', 'and more '],
  ['Loaded late\n\n Hello and more', 'Loaded late\n\nand more'],
  ['Rewritten', 'Rewritten'],
  ['Say Hello', 'Say Hello'],
])('of %j the sent "Hello" leaves %j', (text, rest) => expect(withoutSentText(text, 'Hello')).toBe(rest));
