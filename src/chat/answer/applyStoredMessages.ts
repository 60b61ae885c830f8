/** How a read of storage changes a conversation's entry. */
import { makeOwnMediaCalls } from '@/chat/media/askedQuestions';
import { noteShown, noteStored } from '@/chat/outbox/outbox';
import { entryOf, updateEntry, type AwaitedEnd, type ChatEntry } from '@/chat/state/chatEntries';
import { cacheConversation, markIndexStale } from '@/chat/state/conversationCache';
import { unstoredAnswers } from '@/core/chat-turn/shownList';
import { findStoredEnd, isFailedAnswer, wasPassedOver } from '@/core/chat-turn/storedAnswers';
import type { Conversation } from '@/core/conversations/types';
import type { ChatMessage } from '@/core/messages/types';
import { translate } from '@/i18n/translate';

function holdsEnd(stored: ChatMessage[], { question, earlierAnswerIds }: AwaitedEnd): boolean {
  return !!findStoredEnd(stored, question, earlierAnswerIds) || wasPassedOver(stored, question);
}

/** An answer that is found takes the error away, unless it is stored as failed itself. */
function failureAfterRead(stored: ChatMessage[], { failure, awaited }: ChatEntry): ChatEntry['failure'] {
  const retried = failure?.retry?.userMessage;
  const question = retried ?? awaited?.question;
  if (!question) return failure;
  if (wasPassedOver(stored, question)) return undefined;
  const end = findStoredEnd(stored, question, retried ? [] : awaited?.earlierAnswerIds);
  if (!end) return failure;
  if (!isFailedAnswer(end)) return undefined;
  const retry = awaited?.failure?.retry;
  return retry && !retried ? { error: translate('common.chat.turn.answerFailed'), retry } : failure;
}

/** Storage holds whatever the server has taken, so only unsent messages stay beside it. */
function showStored(conversationId: string, stored: ChatMessage[]): void {
  updateEntry(conversationId, { stored, answers: [], ...(stored.length > 0 && { isUnlisted: false }) });
  noteShown(conversationId);
}

export function applyStoredMessages(conversationId: string, stored: ChatMessage[]): void {
  noteStored(conversationId, stored);
  const entry = entryOf(conversationId);
  if (entry?.isPending) return updateEntry(conversationId, { stored });
  makeOwnMediaCalls(conversationId, stored);
  if (!entry) return;

  const awaited = entry.awaited && !holdsEnd(stored, entry.awaited) ? entry.awaited : undefined;
  updateEntry(conversationId, { awaited, failure: failureAfterRead(stored, entry) });
  if (entry.awaited && !awaited) markIndexStale();
  if (awaited) updateEntry(conversationId, { stored, answers: unstoredAnswers(stored, entry.answers) });
  else showStored(conversationId, stored);
}

/** Storage is known to be up to date: its version becomes the cached and the shown one. */
export function adoptStoredConversation(conversationId: string, stored: Conversation): void {
  // The cache returns the very messages it held where they didn't change, which spares their rows a render.
  const { messages } = cacheConversation(conversationId, stored);
  noteStored(conversationId, messages);
  const entry = entryOf(conversationId);
  const failure = entry && failureAfterRead(messages, entry);
  updateEntry(conversationId, { isPending: false, awaited: undefined, failure });
  showStored(conversationId, messages);
  makeOwnMediaCalls(conversationId, messages);
}
