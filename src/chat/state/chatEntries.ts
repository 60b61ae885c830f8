/*
 * An entry holds the state of one conversation's turn, outside the screen.
 *
 * The screen shows the entry of the open conversation. Every result is written into the entry it was asked for,
 * whichever chat is open by then, so nothing can land in the wrong chat. An entry goes when its conversation is left
 * with nothing running, unsent or unstored; all of them go with the session. `docs/architecture.md` has a table of
 * who sets and clears each field.
 */
import { create } from 'zustand';
import { createListeners } from '@/api/listeners';
import { isDialogHeld } from '@/api/storage/conversationWrites';
import type { Regeneration } from '@/core/chat-turn/regeneration';
import type { SendArgs } from '@/core/chat-turn/requestTypes';
import { placeLocalMessages, type LocalMessage } from '@/core/chat-turn/shownList';
import { withEditedAnswers, type EditedAnswer } from '@/core/inline-media/editedAnswers';
import type { ChatMessage } from '@/core/messages/types';
import { useAppStore } from '@/state/useAppStore';
import { cachedConversation } from './conversationCache';

/** A send (an edit is one), a regenerate, or a turn that was found running. The object itself is the turn's token. */
export type Turn = {
  conversationId: string;
  modelId?: string;
  /** The message that the turn answers. A resumed turn may not know it. */
  question?: ChatMessage;
  /** The versions of its answer that were stored before the turn began. */
  earlierAnswerIds: string[];
  send?: SendArgs;
  regeneration?: Regeneration;
  isResumed?: boolean;
  sessionEnded: AbortSignal;
  releaseDialog: () => void;
};

/** A turn whose end storage hasn't shown yet. */
export type AwaitedEnd = Pick<Turn, 'earlierAnswerIds'> & {
  question: ChatMessage;
  sinceMs: number;
  /** What the chat says if the end doesn't turn up. A stopped turn says nothing. */
  failure?: TurnFailure;
};

export type TurnFailure = { error: string; retry?: SendArgs };

/** A message that has left the composer and that the server isn't known to have. */
export type Unsent = {
  args: SendArgs;
  /** An unconfirmed request got no clear answer, or was made before a restart: it may still arrive. */
  state: 'sending' | 'unconfirmed' | 'refused';
  /** Once this is set, the chat offers "Retry send". */
  error?: string;
  sinceMs: number;
};

export type ChatEntry = {
  /** What the chat shows. `updateEntry` computes it from the next two fields, and nothing else writes it. */
  readonly messages: ChatMessage[];
  /** The messages as they were last read. Every read may go here at any time. */
  stored: ChatMessage[];
  /** What the chat shows beside them, until storage is seen to have it. */
  local: readonly LocalMessage[];
  /** The newest turn, running or over. Only its results may change the entry. */
  turn?: Turn;
  /** A turn or its completion check is running. Until it is over, no read takes a local message off the list. */
  isPending?: boolean;
  awaited?: AwaitedEnd;
  /** The question whose end was looked for in vain, so that the search doesn't start over. */
  givenUpOn?: string;
  /** The server may be ahead of the chat: a read failed, or a request's outcome has to be checked. */
  needsLook?: boolean;
  /** The unsent message that ends the list. */
  unsent?: Unsent;
  /** Earlier unsent messages that the chat has gone on without, until it is known whether they arrived. */
  setAside?: Unsent[];
  /** Why a turn that left nothing unsent failed. */
  failure?: TurnFailure;
  /** No list leads back to this conversation: its first message isn't stored yet, or it was deleted elsewhere. */
  isUnlisted?: boolean;
  isSwitchingBranch?: boolean;
  /** The media tool switches while their write waits or runs. */
  unsavedMediaTools?: string[];
  /** The answers whose media calls became markers. Every list of this entry shows them so, stored yet or not. */
  editedAnswers?: Record<string, EditedAnswer>;
  /** How many answers have a media call or its save under way. */
  mediaWorkCount?: number;
};

export type EntryChange = Partial<Omit<ChatEntry, 'messages'>>;

/** Emits the id of a conversation that may have something unresolved. `lookAgain.ts` listens. */
export const lookRequests = createListeners<string>();

export const useChatEntries = create<Record<string, ChatEntry>>(() => ({}));

export function entryOf(conversationId: string | null): ChatEntry | undefined {
  return conversationId ? useChatEntries.getState()[conversationId] : undefined;
}

const newEntry = (stored: ChatMessage[]): ChatEntry => ({ messages: stored, stored, local: [] });

export function shownMessagesOf(conversationId: string | null): ChatMessage[] {
  return (entryOf(conversationId) ?? cachedConversation(conversationId))?.messages ?? [];
}

/** A new entry starts from the cached record's messages. */
export function updateEntry(conversationId: string, change: EntryChange = {}): void {
  const held = entryOf(conversationId) ?? newEntry(cachedConversation(conversationId)?.messages ?? []);
  const entry = { ...held, ...change };
  if (entry.stored !== held.stored || entry.local !== held.local || entry.editedAnswers !== held.editedAnswers) {
    entry.messages = withEditedAnswers(placeLocalMessages(entry.stored, entry.local), entry.editedAnswers);
  }
  useChatEntries.setState({ [conversationId]: entry });
}

/** The server may be ahead of the chat, because a read failed or a write got no clear answer. */
export function requestLook(conversationId: string): void {
  if (!entryOf(conversationId)) return;
  updateEntry(conversationId, { needsLook: true });
  lookRequests.emit(conversationId);
}

export function isOpen(conversationId: string | null): boolean {
  return useAppStore.getState().activeConversationId === conversationId;
}

export function isNewestTurn(turn: Turn): boolean {
  return entryOf(turn.conversationId)?.turn === turn;
}

export function unsentMessagesOf(conversationId: string): Unsent[] {
  const { unsent, setAside = [] } = entryOf(conversationId) ?? {};
  return unsent ? [...setAside, unsent] : setAside;
}

export function dropEntry(conversationId: string): void {
  useChatEntries.setState(({ [conversationId]: _dropped, ...others }) => others, true);
}

export function dropEntryIfIdle(conversationId: string): void {
  const entry = entryOf(conversationId);
  if (!entry || isOpen(conversationId) || isDialogHeld(conversationId)) return;
  if (unsentMessagesOf(conversationId).length > 0 || (entry.awaited && entry.local.length > 0)) return;
  if (!entry.isSwitchingBranch && !entry.unsavedMediaTools && !entry.mediaWorkCount) dropEntry(conversationId);
}
