import { describe, expect, test } from 'vitest';
import { answer, contents, user } from '@/core/messages/messages.fixtures';
import type { ChatMessage } from '@/core/messages/types';
import { AutoModelVirtual } from '@/core/models/autoModel';
import { withoutSentText } from './composerTexts';
import type { OutboxMessage } from './outboxMessage';
import { planResume } from './planResume';
import { regenerationOf } from './regeneration';
import { placeLocalMessages } from './shownList';

const [q1, q2, elsewhere] = [user('q1', { nodeId: '1' }), user('q2', { nodeId: '2' }), user('x', { nodeId: 'x' })];
const a1 = answer('A1', { nodeId: 'a1' });

const sent = (userMessage: ChatMessage, fields: Partial<OutboxMessage> = {}): OutboxMessage => ({
  args: { userMessage, conversationId: '', model: AutoModelVirtual, nextMessages: [] },
  state: 'taken',
  sinceMs: 0,
  ...fields,
});

describe('the list while an answer is on its way', () => {
  test.each([
    ['of a read without the question', [q1, a1], ['q1', 'A1', 'q2']],
    ['of a read that has the answer already', [q1, a1, q2, answer('A2')], ['q1', 'A1', 'q2']],
    ['of a read with what another device added', [q1, a1, elsewhere, answer('X')], ['q1', 'A1', 'x', 'X', 'q2']],
  ])('%s ends with the question', (_name, stored, texts) =>
    expect(contents(placeLocalMessages(stored, [sent(q2)], [{ question: q2 }]))).toEqual(texts),
  );

  test('keeps the finished answer before a newer question', () => {
    const answers = [{ question: q1, message: answer('Mine') }, { question: q2 }];
    for (const stored of [[], [q1], [q1, a1]]) {
      expect(contents(placeLocalMessages(stored, [sent(q1), sent(q2)], answers))).toEqual(['q1', 'Mine', 'q2']);
    }
  });

  test('leaves out a message that the chat went on without, unless it is still being sent', () => {
    const states = ['sending', 'unconfirmed', 'refused'] as const;
    const shown = states.map((state) => placeLocalMessages([a1, q1], [sent(q1, { state, isSetAside: true })], []));
    expect(shown.map(contents)).toEqual([['A1', 'q1'], ['A1'], ['A1']]);
  });

  test.each([[[q1, a1, q2]], [[q1, answer('New', { nodeId: 'new' }), q2]]])(
    'keeps a regenerate in its place',
    (stored) => {
      const message = answer('', { nodeId: 'a1', metadata: { regenerating: true } });
      const regenerated = { question: q1, target: { nodeId: 'a1', targetIndex: 1 }, message };
      expect(placeLocalMessages(stored, [], [regenerated])).toEqual([q1, message, q2]);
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
])('%s is resumed in its place', (_name, stored, trigger, plan, texts) => {
  expect(planResume(stored, trigger)).toEqual(plan);
  const { question, oldAnswer }: NonNullable<ReturnType<typeof planResume>> = plan;
  const target = oldAnswer && regenerationOf(stored, oldAnswer)?.target;
  const shown = placeLocalMessages(stored, [], [{ question, target, message: answer('…') }]);
  expect(contents(shown)).toEqual(texts);
  expect(shown.at(-2)?.responses).toBeUndefined();
});

test("a turn isn't resumed beside another one's answer before its question is read", () =>
  expect(planResume([q1, a1], 'other')).toBeUndefined());

test.each([
  [' Hello \n', ''],
  ['Hello and more ', 'and more '],
  ['Loaded late\n\n Hello and more', 'Loaded late\n\nand more'],
  ['Rewritten', 'Rewritten'],
  ['Say Hello', 'Say Hello'],
])('of %j the sent "Hello" leaves %j', (text, rest) => expect(withoutSentText(text, 'Hello')).toBe(rest));
