/*
 * A message leaves the composer long before the server has it. In between it is an unsent message: it ends its chat's
 * list, and has a record on the device. It stops being one in exactly one of two ways: the server is seen to have it,
 * or it returns to a composer. When the chat goes on without it, it is set aside until one of the two is known.
 */
import { entryOf, unsentMessagesOf, updateEntry, type Unsent } from '@/chat/state/chatEntries';
import { markIndexStale } from '@/chat/state/conversationCache';
import type { RequestFailure } from '@/chat/turn/turnTypes';
import type { SendArgs } from '@/core/chat-turn/requestTypes';
import { isRootEdit, wasTakenAfterAll } from '@/core/chat-turn/shownList';
import { findStoredQuestion } from '@/core/chat-turn/storedAnswers';
import type { ChatMessage } from '@/core/messages/types';
import { composerContentOf, returnToComposer } from './returnedMessages';
import { removeUnsentRecord, saveUnsentRecord } from './unsentRecords';

const findUnsent = (send: SendArgs) => unsentMessagesOf(send.conversationId).find(({ args }) => args === send);

/** Takes the message off the list, also out of a cached copy that had it before the server. */
function hideMessage({ args }: Unsent): void {
  const { nodeId } = args.userMessage;
  const { stored = [], local = [] } = entryOf(args.conversationId) ?? {};
  updateEntry(args.conversationId, {
    stored: stored.filter((message) => message.nodeId !== nodeId),
    local: local.filter(
      (other) => (other.kind === 'question' ? other.send.userMessage : other.question)?.nodeId !== nodeId,
    ),
  });
}

function saveRecord(unsent: Unsent): void {
  const entry = entryOf(unsent.args.conversationId);
  saveUnsentRecord({ ...unsent, isSetAside: entry?.unsent !== unsent, isUnlisted: entry?.isUnlisted });
}

/** Replaces an unsent message in its entry or, without `next`, takes it out. */
function replace(unsent: Unsent, next?: Unsent): void {
  const { conversationId } = unsent.args;
  const entry = entryOf(conversationId);
  const setAside = entry?.setAside?.flatMap((other) => (other === unsent ? (next ?? []) : other));
  updateEntry(conversationId, entry?.unsent === unsent ? { unsent: next } : { setAside });
}

export function changeUnsent(unsent: Unsent, change: Partial<Omit<Unsent, 'args'>>): void {
  const next = { ...unsent, ...change };
  replace(unsent, next);
  saveRecord(next);
}

/** The message has left the composer, or is being sent again. */
export function holdUnsentMessage(args: SendArgs): void {
  const unsent: Unsent = { args, state: 'sending', sinceMs: Date.now() };
  updateEntry(args.conversationId, { unsent });
  saveRecord(unsent);
}

/** The server has the message. */
export function forgetUnsentMessage(send: SendArgs): void {
  removeUnsentRecord(send);
  const unsent = findUnsent(send);
  if (!unsent) return;
  // Its turn is the newest now, which ends the search for an earlier one.
  const isNewest = entryOf(send.conversationId)?.unsent === unsent;
  replace(unsent);
  updateEntry(send.conversationId, { isUnlisted: false, ...(isNewest && { awaited: undefined }) });
}

function returnSetAsideMessage(unsent: Unsent): void {
  const { conversationId } = unsent.args;
  replace(unsent);
  hideMessage(unsent);
  returnToComposer([unsent], conversationId);
}

/** Returns false when the message was no unsent one: the retry of a failed answer sends a stored question. */
export function noteFailedSend(send: SendArgs, { error, isUnconfirmed }: RequestFailure): boolean {
  const unsent = findUnsent(send);
  if (!unsent) return false;
  if (!isUnconfirmed && unsent !== entryOf(send.conversationId)?.unsent) returnSetAsideMessage(unsent);
  else changeUnsent(unsent, { state: isUnconfirmed ? 'unconfirmed' : 'refused', error });
  return true;
}

/** Forgets the messages that the server has, whatever became of their request. A turn of theirs may be running. */
export function forgetTakenMessages(conversationId: string, stored: ChatMessage[]): void {
  for (const unsent of unsentMessagesOf(conversationId)) {
    const { args } = unsent;
    const endsList = unsent === entryOf(conversationId)?.unsent;
    const isTaken = endsList ? wasTakenAfterAll(stored, args) : findStoredQuestion(stored, args.userMessage);
    if (!isTaken) continue;
    forgetUnsentMessage(args);
    updateEntry(conversationId, { needsLook: true });
    markIndexStale();
  }
}

/** Call it after a fresh read that didn't show them. */
export function returnFailedSetAsideMessages(conversationId: string): void {
  for (const unsent of entryOf(conversationId)?.setAside ?? []) if (unsent.error) returnSetAsideMessage(unsent);
}

/**
 * The chat goes on without the unsent message that ends its list. A refused one returns to the composer, unless its
 * `successor` says the same or is an edit of it.
 */
export function goOnWithoutUnsentMessage(
  conversationId: string,
  successor?: { text: string; edited?: ChatMessage },
): void {
  const { unsent, setAside = [] } = entryOf(conversationId) ?? {};
  if (!unsent) return;
  const { args, state } = unsent;
  if (isRootEdit(args)) return forgetUnsentMessage(args);

  updateEntry(conversationId, { unsent: undefined });
  if (state !== 'sending') hideMessage(unsent);

  const { userMessage } = args;
  if (successor?.text === composerContentOf(userMessage).text || successor?.edited?.nodeId === userMessage.nodeId) {
    removeUnsentRecord(args);
  } else if (state === 'refused') {
    returnToComposer([unsent], conversationId);
  } else {
    updateEntry(conversationId, { setAside: [...setAside, unsent] });
    saveRecord(unsent);
  }
}
