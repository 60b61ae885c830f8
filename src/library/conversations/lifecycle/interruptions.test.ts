import { expect, test } from 'vitest';
import { chat } from '@/core/conversations/conversation.fixtures';
import { answer, user } from '@/core/messages/messages.fixtures';
import {
  markConversationInterruptedLocally,
  normalizeMetadataAfterInactiveBackendStream,
  reconcileInterruptedConversation,
} from './interruptions';
import { buildRetryAfterCancelMessages, findInterruptedTurnContext, isRetryAfterUserCancel } from './retryAfterCancel';
import { hasActiveDurableTurn } from './streamingStatus';

const stopped = answer('Half', { metadata: { interrupted_by_user: true } });
const running = answer('', { durableStreamingStatus: 'streaming' });

test.each([
  [running, true],
  [stopped, false],
  [answer('', { metadata: { heavyRunStatus: 'running' } }), true],
  [answer('', { metadata: { subAgentContinuation: {} } }), true],
  [answer('', { metadata: { subAgentContinuation: { status: 'failed' } } }), false],
])('the server still works on %j: %s', (message, active) => {
  expect(hasActiveDurableTurn([message])).toBe(active);
});

test('a dead stream marks the last unfinished answer and keeps its reason; a stop replaces the reason', () => {
  const partial = answer('', { partialText: 'Ha', metadata: { cancellation_reason: 'timeout' } });
  const reconciled = reconcileInterruptedConversation(chat('a', { messages: [running, partial], isStreaming: true }));
  expect(reconciled).toMatchObject({
    isStreaming: false,
    streamingStatus: 'idle',
    messages: [running, { ...partial, durableStreamingStatus: 'interrupted' }],
  });
  expect(markConversationInterruptedLocally(reconciled).messages[1]?.metadata).toEqual({
    interrupted_by_user: true,
    cancellation_reason: 'user_cancel',
  });
});

test.each([
  ['processing', 'complete'],
  [undefined, 'complete'],
  ['error', 'error'],
])('after a dead stream the state %s is %s', (llm_state, after) => {
  expect(normalizeMetadataAfterInactiveBackendStream({ metadata: { llm_state } })).toEqual({ llm_state: after });
});

test('a question that holds its stopped answer comes before a later flat one', () => {
  const flat = [user('Two'), stopped, user('Three')];
  expect(findInterruptedTurnContext([user('One', { responses: [stopped] }), ...flat])?.userMessageIndex).toBe(0);
  expect(findInterruptedTurnContext([user('One'), ...flat])?.userMessageIndex).toBe(1);
  expect(findInterruptedTurnContext([stopped, user()])).toBeUndefined();
});

test('asking the same again ends the list there and keeps the stopped answer as a branch', () => {
  const messages = [user('Tell me', { nodeId: 'kept' }), stopped];
  expect([' Tell\n me', 'Other', ''].map((text) => isRetryAfterUserCancel(messages, text))).toEqual([
    true,
    false,
    false,
  ]);
  expect(
    buildRetryAfterCancelMessages(messages, { userMessageIndex: 0 }, { content: 'Tell  me', nodeId: 'new' }),
  ).toMatchObject([
    {
      content: 'Tell  me',
      nodeId: 'kept',
      responses: [stopped],
      assistantBranchMetadata: { totalBranches: 1 },
      activeAssistantBranchIndex: 0,
    },
  ]);
});
