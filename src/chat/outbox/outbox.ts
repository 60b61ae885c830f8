/*
 * A chat's outbox holds each message between the composer and the stored conversation, in the order they were sent:
 *
 *   sending      its request is being prepared or is on its way
 *   unconfirmed  the request got no clear answer, or was made before a restart: the server may have the message
 *   refused      the server said no, or is known not to have the message
 *   taken        the server has the message, and the chat hasn't read it yet
 *
 * Until a message is taken it has a record on the device. It is neither lost nor sent twice, because it leaves only when
 * the server is seen to have it, when a read that lacks it has sent it back to a composer, or when the user has sent the
 * same text or an edit of it instead. The functions of this file are the only ones that change an outbox, and each is
 * named for what has happened.
 */
import { notePickedModelUsed } from '@/chat/choices/pickedModel';
import { noteAsked } from '@/chat/media/askedQuestions';
import { entryOf, lastUnsentOf, unsentMessagesOf, updateEntry } from '@/chat/state/chatEntries';
import { markIndexStale } from '@/chat/state/conversationCache';
import type { RequestFailure } from '@/chat/turn/turnTypes';
import { isHidden, type OutboxMessage } from '@/core/chat-turn/outboxMessage';
import type { SendArgs } from '@/core/chat-turn/requestTypes';
import { COMPLETION_CHECK_MS } from '@/core/chat-turn/saveRetryPolicy';
import { isRootEdit, wasTakenAfterAll } from '@/core/chat-turn/shownList';
import { findStoredQuestion } from '@/core/chat-turn/storedAnswers';
import type { ChatMessage } from '@/core/messages/types';
import { translate } from '@/i18n/translate';
import { composerContentOf, returnToComposer } from './returnedMessages';
import { removeUnsentRecord, saveUnsentRecord, type UnsentRecord } from './unsentRecords';

const isSameMessage = (one: ChatMessage, other: ChatMessage) => one.nodeId === other.nodeId;

/** What identifies a message's files. Their ids don't: a file that is attached anew gets another one. */
const filesOf = ({ fileContents = [] }: Pick<ChatMessage, 'fileContents'>) =>
  fileContents.map(({ metadata }) => `${metadata.source} ${metadata.filesize}`);

/** Puts `next` in the message's place, or behind the others if it is new. Without `next` the message leaves. */
function replace({ args }: OutboxMessage, next?: OutboxMessage): void {
  const { outbox = [], isUnlisted } = entryOf(args.conversationId) ?? {};
  const position = outbox.findIndex((other) => isSameMessage(other.args.userMessage, args.userMessage));
  const [before, behind] = position < 0 ? [outbox, []] : [outbox.slice(0, position), outbox.slice(position + 1)];
  updateEntry(args.conversationId, { outbox: [...before, ...(next ? [next] : []), ...behind] });
  if (next && next.state !== 'taken') saveUnsentRecord({ ...next, isUnlisted });
}

/** The message has left the composer, or is sent again. For a question that only lacks its answer, `isTaken` is set. */
export function noteSending(args: SendArgs, { isTaken = false } = {}): void {
  const message: OutboxMessage = { args, state: isTaken ? 'taken' : 'sending', sinceMs: Date.now() };
  // A message that is sent again goes behind the others.
  replace(message);
  replace(message, message);
}

/** The server has the message. */
export function noteTaken(args: SendArgs): void {
  const { conversationId, userMessage } = args;
  removeUnsentRecord(args);
  const message = unsentMessagesOf(conversationId).find((other) => isSameMessage(other.args.userMessage, userMessage));
  // A retry of a stored question ends here and keeps the picked model: the server may go on naming the model that the
  // question was first sent to.
  if (!message) return;
  void notePickedModelUsed(conversationId, userMessage.metadata?.modelId);
  noteAsked(conversationId, userMessage);
  replace(message, isHidden(message) ? undefined : { ...message, state: 'taken', error: undefined });
  // The message's turn is the newest now, so an earlier answer is no longer awaited.
  updateEntry(conversationId, { isUnlisted: false, ...(!message.isSetAside && { awaited: undefined }) });
}

/** The request failed. Returns false if the server had the message before, as in the retry of a missing answer. */
export function noteFailed(args: SendArgs, { error, isUnconfirmed }: RequestFailure): boolean {
  const message = unsentMessagesOf(args.conversationId).find((other) => other.args === args);
  if (message) replace(message, { ...message, state: isUnconfirmed ? 'unconfirmed' : 'refused', error });
  return message !== undefined;
}

/** Storage was read, and what it shows was taken, whatever became of the requests. */
export function noteStored(conversationId: string, stored: ChatMessage[]): void {
  for (const { args, isSetAside } of unsentMessagesOf(conversationId)) {
    const isTaken = isSetAside ? findStoredQuestion(stored, args.userMessage) : wasTakenAfterAll(stored, args);
    if (!isTaken) continue;
    noteTaken(args);
    markIndexStale();
  }
}

/** The list that was read holds the taken messages now, so they leave the outbox. */
export function noteShown(conversationId: string): void {
  updateEntry(conversationId, { outbox: unsentMessagesOf(conversationId) });
}

/** The message leaves the chat, and also the cached copy of its list, which may have had it before the server. */
function remove(message: OutboxMessage): void {
  const { conversationId, userMessage } = message.args;
  const { stored = [] } = entryOf(conversationId) ?? {};
  replace(message);
  updateEntry(conversationId, { stored: stored.filter((other) => !isSameMessage(other, userMessage)) });
}

/** Storage was read and lacks what is still unsent. What the chat has gone on without returns to the composer. */
export function noteMissing(conversationId: string): void {
  // The newest first, since each one returns in front of what the composer holds by then.
  for (const message of unsentMessagesOf(conversationId).reverse()) {
    const isOverdue = message.state === 'unconfirmed' && Date.now() - message.sinceMs >= COMPLETION_CHECK_MS;
    const error = message.error ?? (isOverdue ? translate('common.chat.turn.notSent') : undefined);
    if (error && message.isSetAside) {
      remove(message);
      void returnToComposer([message], conversationId);
    } else if (error !== message.error) {
      replace(message, { ...message, error });
    }
  }
}

/** The server doesn't have the unconfirmed messages: a minute of reads lacked them, or their conversation is gone. */
export function noteNeverArrived(conversationId: string): void {
  for (const message of unsentMessagesOf(conversationId)) {
    const error = message.error ?? translate('common.chat.turn.notSent');
    if (message.state === 'unconfirmed') replace(message, { ...message, state: 'refused', error });
  }
  noteMissing(conversationId);
}

/** The app found the record that an earlier run, or a closed tab, has left. Its request may still arrive. */
export function noteRestored({ args, state, error, isSetAside, isUnlisted }: UnsentRecord): void {
  const { conversationId, userMessage } = args;
  const entry = entryOf(conversationId);
  if (entry?.outbox.some((other) => isSameMessage(other.args.userMessage, userMessage))) return;
  const message: OutboxMessage = {
    args,
    state: state === 'refused' ? state : 'unconfirmed',
    error,
    sinceMs: Date.now(),
    isSetAside: isSetAside === true || lastUnsentOf(entry) !== undefined || entry?.turn !== undefined,
  };
  updateEntry(conversationId, { outbox: [message, ...(entry?.outbox ?? [])], isUnlisted, needsSync: true });
}

/**
 * The chat goes on without the unsent message that ends its list. The next read tells whether the server has it, unless
 * its `successor` says the same or is an edit of it.
 */
export function setUnsentAside(
  conversationId: string,
  successor?: Pick<ChatMessage, 'fileContents'> & { text: string; edited?: ChatMessage },
): void {
  const message = unsentMessagesOf(conversationId).find(({ isSetAside }) => !isSetAside);
  if (!message) return;
  const { userMessage } = message.args;
  // The client stores an edited first message itself.
  if (isRootEdit(message.args)) return noteTaken(message.args);
  const isRepeated =
    successor?.edited?.nodeId === userMessage.nodeId ||
    (successor?.text === composerContentOf(userMessage).text &&
      filesOf(userMessage).every((file) => filesOf(successor).includes(file)));
  if (!isRepeated || message.state === 'sending') return replace(message, { ...message, isSetAside: true });
  removeUnsentRecord(message.args);
  remove(message);
}
