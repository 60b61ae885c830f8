/*
 * An entry holds the state of one conversation's turn, outside the screen.
 *
 * The screen shows the entry of the open conversation. Every result is written into the entry it was asked for,
 * whichever chat is open by then, so nothing can land in the wrong chat. An entry goes when its conversation is left
 * with nothing running, unsent or unstored; all of them go with the session.
 */
import { create } from 'zustand';
import { createListeners } from '@/api/listeners';
import { isDialogHeld } from '@/api/storage/conversationWrites';
import type { OutboxMessage } from '@/core/chat-turn/outboxMessage';
import type { Regeneration } from '@/core/chat-turn/regeneration';
import type { Resend, SendArgs } from '@/core/chat-turn/requestTypes';
import { placeLocalMessages, type LocalAnswer } from '@/core/chat-turn/shownList';
import { withEditedAnswers, type EditedAnswer } from '@/core/media/inline/editedAnswers';
import type { ChatMessage } from '@/core/messages/types';
import { useAppStore } from '@/state/useAppStore';
import { cachedConversation } from './conversationCache';

/** A send (an edit is one), a regenerate, or a turn that was found running. The object itself is the turn's token. */
export type Turn = {
  conversationId: string;
  modelId?: string;
  /** The message that the turn answers. */
  question: ChatMessage;
  /** The versions of its answer that were stored before the turn began. */
  earlierAnswerIds: string[];
  send?: SendArgs;
  regeneration?: Regeneration;
  isResumed?: boolean;
  /** The server says that the whole answer is written. Storage may lack it for some seconds more. */
  isAnswered?: boolean;
  sessionEnded: AbortSignal;
  releaseDialog: () => void;
};

/** A turn whose end storage hasn't shown yet. */
export type AwaitedEnd = Pick<Turn, 'earlierAnswerIds' | 'isAnswered'> & {
  question: ChatMessage;
  /** By `performance.now()`. */
  sinceMs: number;
  /** What the chat says if the end doesn't turn up. A stopped turn says nothing. */
  failure?: TurnFailure;
};

export type TurnFailure = { error: string; retry?: Resend };

export type ChatEntry = {
  /** What the chat shows. Only `updateEntry` writes it, from the next three fields and `editedAnswers`. */
  readonly messages: ChatMessage[];
  /** The messages as they were last read. Every read may go here at any time. */
  stored: ChatMessage[];
  /** The sent messages that storage isn't seen to have. Only `chat/outbox/outbox.ts` changes them. */
  outbox: readonly OutboxMessage[];
  /** The answers that storage isn't seen to have, with the newest turn's at the end. */
  answers: readonly LocalAnswer[];
  /** The newest turn, running or over. Only its results may change the entry. */
  turn?: Turn;
  /** A turn or its completion check is running. Until it is over, no read takes a local message off the list. */
  isPending?: boolean;
  awaited?: AwaitedEnd;
  /** The server may be ahead of the chat: a read failed, or a request's outcome has to be checked. */
  needsSync?: boolean;
  /** Why the newest turn failed, unless its message is unsent: then the outbox says why. */
  failure?: TurnFailure;
  /** No list leads back to this conversation: its first message isn't stored yet, or it was deleted elsewhere. */
  isUnlisted?: boolean;
  /** The navigator that was tapped, until its choice is stored. While that is being written, nothing is sent. */
  branchSwitch?: { ownerNodeId: string; isWriting: boolean };
  /** The media tool switches while their write waits or runs. */
  unsavedMediaTools?: string[];
  /** The answers whose media calls became markers. Every list of this entry shows them so, stored yet or not. */
  editedAnswers?: Record<string, EditedAnswer>;
  /** How many answers have a media call or its save under way. */
  mediaWorkCount?: number;
};

export type EntryChange = Partial<Omit<ChatEntry, 'messages'>>;

/** Emits the id of a conversation that may have something unresolved. `chatSync.ts` listens. */
export const syncRequests = createListeners<string>();

export const useChatEntries = create<Record<string, ChatEntry>>(() => ({}));

export function entryOf(conversationId: string | null): ChatEntry | undefined {
  return conversationId ? useChatEntries.getState()[conversationId] : undefined;
}

const newEntry = (stored: ChatMessage[]): ChatEntry => ({ messages: stored, stored, outbox: [], answers: [] });

export function shownMessagesOf(conversationId: string | null): ChatMessage[] {
  return (entryOf(conversationId) ?? cachedConversation(conversationId))?.messages ?? [];
}

const isEmptyList = (value: unknown) => Array.isArray(value) && value.length === 0;

/** Most reads find what the chat has already, and would only render it again. */
function isAsBefore(change: EntryChange, entry: ChatEntry): boolean {
  const fields = Object.keys(change) as (keyof EntryChange)[];
  return fields.every((field) => {
    const [now, before] = [change[field], entry[field]];
    return now === before || (!now && !before) || (isEmptyList(now) && isEmptyList(before));
  });
}

/** A new entry starts from the cached record's messages. */
export function updateEntry(conversationId: string, change: EntryChange = {}): void {
  const known = entryOf(conversationId);
  if (known && isAsBefore(change, known)) return;
  const held = known ?? newEntry(cachedConversation(conversationId)?.messages ?? []);
  const entry = { ...held, ...change };
  const { stored, outbox, answers, editedAnswers } = entry;
  const isSameList =
    stored === held.stored &&
    outbox === held.outbox &&
    answers === held.answers &&
    editedAnswers === held.editedAnswers;
  if (!isSameList) entry.messages = withEditedAnswers(placeLocalMessages(stored, outbox, answers), editedAnswers);
  useChatEntries.setState({ [conversationId]: entry });
}

/** The server may be ahead of the chat, because a read failed or a write got no clear answer. */
export function requestSync(conversationId: string): void {
  if (!entryOf(conversationId)) return;
  updateEntry(conversationId, { needsSync: true });
  syncRequests.emit(conversationId);
}

export function isOpen(conversationId: string | null): boolean {
  return useAppStore.getState().activeConversationId === conversationId;
}

export function isNewestTurn(turn: Turn): boolean {
  return entryOf(turn.conversationId)?.turn === turn;
}

/** The newest turn's answer is still to come or growing. Once it is whole, only storage is waited for. */
export function isAnswering({ isPending, awaited, turn }: ChatEntry): boolean {
  return isPending === true && awaited?.question !== turn?.question;
}

/** Storage may still bring the answer to the last question, and so far the chat shows neither it nor a failure. */
export function isAnswerSought({ awaited, failure, messages, outbox }: ChatEntry): boolean {
  const hasFailed = failure !== undefined || outbox.some(({ error }) => error);
  // A stopped turn has no `awaited.failure`, since its answer needn't come.
  return awaited?.failure !== undefined && !hasFailed && messages.at(-1)?.role === 'user';
}

/** The server has written an answer that storage doesn't show yet. A retry would ask for a second one. */
export const isAnswerDue = (entry: ChatEntry | undefined) => entry?.awaited?.isAnswered === true;

/** The messages that the server isn't known to have, oldest first. */
export function unsentMessagesOf(conversationId: string | null): OutboxMessage[] {
  return entryOf(conversationId)?.outbox.filter(({ state }) => state !== 'taken') ?? [];
}

/** The unsent message that ends the chat's list, if one does. */
export function lastUnsentOf(entry: ChatEntry | undefined): OutboxMessage | undefined {
  return entry?.outbox.findLast(({ state, isSetAside }) => state !== 'taken' && !isSetAside);
}

export function dropEntry(conversationId: string): void {
  useChatEntries.setState(({ [conversationId]: _dropped, ...others }) => others, true);
}

export function dropEntryIfIdle(conversationId: string): void {
  const entry = entryOf(conversationId);
  if (!entry || isOpen(conversationId) || isDialogHeld(conversationId)) return;
  if (unsentMessagesOf(conversationId).length > 0 || (entry.awaited && entry.outbox.length + entry.answers.length > 0))
    return;
  if (!entry.branchSwitch && !entry.unsavedMediaTools && !entry.mediaWorkCount) dropEntry(conversationId);
}
