import { expect, it } from 'vitest';
import { answer, contents, placeholder, streaming, user } from '@/core/messages/messages.fixtures';
import { stripEmptyAssistantPlaceholders } from './answerState';
import {
  buildResendUserMessageAppend,
  resolveResendUserNodeId,
  stripTrailingDeadAssistantForRetry,
  stripTrailingFailedAssistantForErrorRetry,
} from './retryAndResend';

const question = user('q', { nodeId: 'Q' });
const answered = { ...question, responses: [answer('a')] };

it('keeps an answer without text that holds something else', () => {
  const kept = [answer('', { generatedImages: [{}] }), answer('', { completion_tokens: 1 }), user('')];
  expect(stripEmptyAssistantPlaceholders([answer(' '), ...kept])).toEqual({ messages: kept, changed: true });
});

it('clears the way for a retry', () => {
  expect(stripTrailingDeadAssistantForRetry([placeholder(), question, streaming('half'), answer('')])).toEqual({
    messages: [question],
    changed: true,
  });
  expect(stripTrailingDeadAssistantForRetry([question, answer('error')]).changed).toBe(false);
  expect(stripTrailingFailedAssistantForErrorRetry([question, answer('error')])).toEqual({
    messages: [question],
    changed: true,
  });
  expect(stripTrailingFailedAssistantForErrorRetry([answered, answer('a')]).changed).toBe(false);
});

it.each([
  [[], false, []],
  [[question], false, []],
  [[user('other')], false, ['other']],
  [[user('other')], true, []],
  [[user('other'), answer('')], true, ['other', '']],
  [[answer('a'), question, answer(''), streaming('half')], false, ['a']],
  [[question, answer('a'), answer('')], false, ['q', 'a', '']],
  [[question, answer('a', { completion_tokens: 3 })], false, ['q', 'a']],
  [[answered, answer('a')], false, ['q', 'a']],
])('a resend replaces only an unfinished attempt, case %#', (messages, replaceTrailingOptimistic, kept) => {
  expect(contents(buildResendUserMessageAppend(messages, user('q'), { replaceTrailingOptimistic }))).toEqual([
    ...kept,
    'q',
  ]);
});

it.each([
  [[question, placeholder()], 'Q'],
  [[question, answer('a')], 'fresh'],
  [[answered], 'fresh'],
  [[question, user('later', { nodeId: 'L' })], 'fresh'],
  [[], 'fresh'],
])('a resend keeps the node id of the last, unanswered question, case %#', (messages, nodeId) => {
  expect(resolveResendUserNodeId(messages, 'q', () => 'fresh')).toBe(nodeId);
});
