import { expect, test } from 'vitest';
import { answer, user } from '@/core/messages/messages.fixtures';
import { shouldBlockClientFullDialogPut } from './fullDialogWrites';
import { countClientPriorUserTurns, countStoredUserTurns, evaluateConversationTargetMismatch } from './targetMismatch';

test('user turns are counted in a dialog of any depth', () => {
  let dialog: unknown[] = [null];
  for (let turn = 0; turn < 20_000; turn++)
    dialog = [{ type: 'user', response: [{ type: 'assistant', response: dialog }] }];
  expect(countStoredUserTurns({ messages: [], dialog })).toBe(20_000);
  expect(countClientPriorUserTurns([user(), answer(), user()], { excludeTrailingUserDelta: true })).toBe(1);
});

test.each([
  [{}, false],
  [{ contextOverride: true }, true],
  [{ isAppendOperation: false }, true],
  [{ clientPriorUserTurnCount: 1 }, true],
  [{ clientPriorUserTurnCount: undefined }, true],
  [{ storedSource: {} }, true],
])('a first message into a used conversation, with %j, passes: %s', (fields, ok) => {
  const request = {
    isAppendOperation: true,
    clientPriorUserTurnCount: 0,
    storedSource: { messages: [user()] },
    conversationId: 'a',
  };
  expect(evaluateConversationTargetMismatch({ ...request, ...fields }).ok).toBe(ok);
});

test.each([
  [{ metadata: { llm_state: 'processing' } }, true],
  [{ isStreaming: true }, true],
  [{ messages: [answer('', { metadata: { isStreamingAssistant: true } })] }, true],
  [{ messages: [answer('Text', { metadata: { isStreamingAssistant: true } })] }, false],
  [{ messages: [answer('', { metadata: { isPlaceholder: true } })] }, false],
])('%j holds back a write of the whole dialog: %s', (conversation, blocks) => {
  expect(shouldBlockClientFullDialogPut(conversation)).toBe(blocks);
});
