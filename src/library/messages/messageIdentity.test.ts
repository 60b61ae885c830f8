import { expect, it } from 'vitest';
import { linearDialog } from '@/core/dialog/dialogs.fixtures';
import { flattenRawDialogToMessages } from '@/core/dialog/flattenDialog';
import {
  MENTION_CONTEXT_FOOTER as FOOTER,
  MENTION_CONTEXT_HEADER as HEADER,
  stripMentionContextBlock,
} from '@/core/messages/mentionContext';
import { answer, contents, user } from '@/core/messages/messages.fixtures';
import {
  backendHasEquivalentUserMessage,
  filterDuplicates,
  isLastMessageSame,
  isStaleOptimisticUserDuplicate,
} from './messageDuplicates';
import { buildMessageIdentitySet, getChatMessageRenderKey } from './messageIdentity';
import { buildSendSignature, recordSendAttempt, shouldBlockDuplicateSend, type SendAttempt } from './sendDebounce';

it.each([
  [`${HEADER}\nnotes\n${FOOTER}\n\nHello`, 'Hello'],
  [`a  b ${HEADER}x${FOOTER} between ${HEADER}y${FOOTER} c`, 'a  b c'],
  [` ${HEADER} open `, 'open'],
  [`${FOOTER} a ${HEADER}`, `${FOOTER} a`],
  [`${HEADER}x${FOOTER} a ${HEADER}`, 'a'],
  [' untouched \n', ' untouched \n'],
])('strips the mention context of %j', (text, shown) => {
  expect(stripMentionContextBlock(text)).toBe(shown);
});

const prefix = 'x'.repeat(199);
it.each([
  ['questions with one node id', user('a', { nodeId: 'U' }), user('b', { nodeId: 'U' }), true],
  ['equal questions with two node ids', user('a', { nodeId: 'U' }), user('a', { nodeId: 'V' }), false],
  ['questions that differ in their mention context', user(`${HEADER}1${FOOTER}a`), user('a'), true],
  ['answers that differ after 200 characters', answer(`${prefix}xa`, { nodeId: 'A' }), answer(`${prefix}xb`), true],
  ['answers that differ in the 200th character', answer(`${prefix}a`), answer(`${prefix}b`), false],
  ['a question and an answer', user('a'), answer('a'), false],
])('%s are one message or not', (_case, first, second, same) => {
  expect(isLastMessageSame([first], second)).toBe(same);
});

it('looks for duplicates in nested responses too', () => {
  const server = [answer('a', { responses: [user('q', { nodeId: 'server' })] })];
  const local = user('q', { nodeId: 'local' });
  expect(contents(filterDuplicates([user('other text', { nodeId: 'server' }), local], server))).toEqual(['q']);
  expect(backendHasEquivalentUserMessage(local, server)).toBe(true);
  expect(isStaleOptimisticUserDuplicate(local, server)).toBe(true);
  expect(isStaleOptimisticUserDuplicate(user('q', { nodeId: 'server' }), server)).toBe(false);
  expect(buildMessageIdentitySet(flattenRawDialogToMessages(linearDialog(30_000))).size).toBe(30_000);
});

it('keys a row by its stable key before its node id', () => {
  const messages = [
    answer('', { nodeId: 'A', metadata: { clientStableKey: 'key' } }),
    answer('', { nodeId: 'B' }),
    user(''),
  ];
  expect(messages.map(getChatMessageRenderKey)).toEqual(['key', 'B', 'msg-2-user']);
});

it('blocks the same send for 2000 ms', () => {
  const attempts = new Map<string, SendAttempt>();
  recordSendAttempt(attempts, 'chat', buildSendSignature(' hi ', ['b', 'a']), 0);
  const isBlocked = (ids: string[], now: number) =>
    shouldBlockDuplicateSend(attempts.get('chat'), buildSendSignature('hi', ids), now);
  expect([isBlocked(['a', 'b'], 2000), isBlocked(['a', 'b'], 2001), isBlocked(['a'], 1)]).toEqual([true, false, false]);
});
