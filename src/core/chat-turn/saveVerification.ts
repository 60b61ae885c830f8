import { readPieces } from '@/core/assistant-text/pieces';
import { stripToolBlocksForStats } from '@/core/conversations/stats/textCleaners';
import { isAnswerWithText, messageText } from '@/core/messages/messageText';
import { collectMessagesDeep, responsesOf } from '@/core/messages/messageTree';
import type { ChatMessage } from '@/core/messages/types';

export type MessageHolder = { messages?: readonly ChatMessage[] };
type Matcher = (stored?: ChatMessage, expected?: ChatMessage) => boolean;

/** A shorter text is too likely to begin or end some other answer. */
const MIN_PROSE_MATCH_LENGTH = 80;

export function normalizeAssistantContentForSaveVerification(text: string): string {
  const withoutCalls = readPieces(text).flatMap(({ kind, raw }) => (kind === 'call' ? [] : raw));
  return stripToolBlocksForStats(withoutCalls.join(''));
}

/** The server's own clean-up may have changed line breaks, and removed the brackets around a call. */
const withoutGaps = (text: string) => text.replace(/[\s\]]+/g, '');

export function normalizedProseMatchesForSaveVerification(stored: string, expected: string): boolean {
  const storedWords = withoutGaps(stored);
  const words = withoutGaps(expected);
  if (!storedWords || !words) return false;
  if (storedWords === words) return true;
  return expected.length >= MIN_PROSE_MATCH_LENGTH && (storedWords.startsWith(words) || storedWords.endsWith(words));
}

/** The server may store an answer with markup removed, or with text added before or after it. */
export function messagesMatchForSaveVerification(stored?: ChatMessage, expected?: ChatMessage): boolean {
  if (!stored || !expected || stored.role !== expected.role) return false;
  if (stored.nodeId && expected.nodeId && stored.nodeId !== expected.nodeId) return false;
  // The server may store a question with its mention context in front, so the node id decides.
  if (stored.role === 'user' && stored.nodeId && expected.nodeId) return true;
  const storedText = messageText(stored).trim();
  const expectedText = messageText(expected).trim();
  if (!storedText || !expectedText) return false;
  return (
    storedText === expectedText ||
    normalizedProseMatchesForSaveVerification(
      normalizeAssistantContentForSaveVerification(storedText),
      normalizeAssistantContentForSaveVerification(expectedText),
    )
  );
}

export function storageHasEquivalentMessageDeep(
  stored: readonly ChatMessage[],
  expected: ChatMessage | undefined,
  matches: Matcher = messagesMatchForSaveVerification,
): boolean {
  // The search starts at the end, where a new message is, because each miss normalises two texts.
  return !expected || collectMessagesDeep(stored).findLast((message) => matches(message, expected)) !== undefined;
}

export function findLastAssistantDeep(messages: readonly ChatMessage[]): ChatMessage | undefined {
  for (const message of [...messages].reverse()) {
    const found = findLastAssistantDeep(responsesOf(message)) ?? (isAnswerWithText(message) ? message : undefined);
    if (found) return found;
  }
  return undefined;
}

export function getCompletedTurnMismatchInStorage(stored: MessageHolder, expected: MessageHolder, matches?: Matcher) {
  const storedMessages = stored.messages ?? [];
  const lacksLast = (role: ChatMessage['role']) => {
    const last = expected.messages?.findLast((message) => message.role === role);
    return !storageHasEquivalentMessageDeep(storedMessages, last, matches);
  };
  return {
    missingCompletedUser: lacksLast('user'),
    missingCompletedAssistant: lacksLast('assistant'),
    storageDeepAssistant: findLastAssistantDeep(storedMessages),
  };
}

export function confirmSaveFromStorageReload(
  stored: MessageHolder,
  expected: MessageHolder,
  options: { shouldTrustCompletedConversation?: boolean } = {},
): boolean {
  if (options.shouldTrustCompletedConversation === false) return false;
  if (!stored.messages?.length || !expected.messages?.length) return false;
  const { missingCompletedUser, missingCompletedAssistant } = getCompletedTurnMismatchInStorage(stored, expected);
  return !missingCompletedUser && !missingCompletedAssistant;
}
