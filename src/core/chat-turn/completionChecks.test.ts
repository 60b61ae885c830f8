import { expect, test } from 'vitest';
import { answer, user } from '@/core/messages/messages.fixtures';
import type { ChatMessage } from '@/core/messages/types';
import { shouldAdoptStorageAfterCompletion, shouldSkipAutoResumeAfterCompletion } from './completionChecks';

const earlier = [user('Sure?', { nodeId: 'q1' }), answer('Yes.', { nodeId: 'a1' })];
const question = user('Sure?', { nodeId: 'q2' });
const yes = answer('Yes.');
const TOOL = '```tool\ntool_name: search\n```\n';
const long = (length: number) => '.'.padStart(length, 'A word ');

test.each<[string, ChatMessage[], ChatMessage | null, boolean]>([
  ['the answer behind its question', [question, yes], yes, true],
  ['the answer among the responses', [{ ...question, responses: [yes] }], yes, true],
  ['only an earlier answer of the same text', [question], yes, false],
  ['the same words under another node id', [user('Sure?', { nodeId: 'other' }), yes], yes, false],
  ['the question with its mention context', [{ ...question, content: '[Context]\n\nSure?' }, yes], yes, true],
  ['a copy that is still growing', [question, answer('Yes.', { durableStreamingStatus: 'streaming' })], yes, false],
  ['a failed answer without text', [question, answer('', { durableStreamingStatus: 'error' })], null, true],
  ['another answer', [question, answer('No.')], yes, false],
  ['the answer without its tool block', [question, yes], answer(`${TOOL}Yes.`), true],
  ['79 characters and more', [question, answer(`${long(79)} More.`)], answer(long(79)), false],
  ['80 characters and more', [question, answer(`${long(80)} More.`)], answer(long(80)), true],
  ['any answer after a turn without text', [question, answer('No.')], null, true],
  ['a blank answer after a turn without text', [question, answer(' ')], null, false],
])('storage holds %s', (_name, stored, reply, isAdopted) => {
  const expected = [...earlier, question, ...(reply ? [reply] : [])];
  expect(shouldAdoptStorageAfterCompletion({ messages: [...earlier, ...stored] }, expected)).toBe(isAdopted);
});

test('a regenerate is not confirmed by the version it repeats', () => {
  expect(shouldAdoptStorageAfterCompletion({ messages: earlier }, [earlier[0]!, yes], ['a1'])).toBe(false);
});

test("a regenerate that failed is not confirmed by a later question's answer", () => {
  expect(shouldAdoptStorageAfterCompletion({ messages: [...earlier, question, yes] }, [earlier[0]!], ['a1'])).toBe(
    false,
  );
});

test('no resume for eight seconds after a completion', () => {
  const skipsAt = (nowMs: number) =>
    shouldSkipAutoResumeAfterCompletion({ conversationId: 'a', recentlyCompletedAtMs: 0, nowMs });
  expect([skipsAt(7999), skipsAt(8000)]).toEqual([true, false]);
});
