/*
 * What belongs to a conversation's turn, by conversation id and outside the screen.
 *
 * The screen shows the entry of the open conversation. Every result is written into the entry it was asked for,
 * whichever chat is open by then, so nothing can land in the wrong chat. An entry goes when its conversation is left
 * with nothing running and nothing unsent; all of them go with the session.
 */
import { create } from 'zustand';
import { isDialogHeld } from '@/api/storage/conversationWrites';
import type { SendArgs } from '@/core/chat-turn/requestTypes';
import type { RegenerateStreamTarget } from '@/core/dialog/types';
import type { ChatMessage } from '@/core/messages/types';
import { useAppStore } from '@/state/useAppStore';
import { cachedConversation } from './conversationCache';

export type Regeneration = {
  target: RegenerateStreamTarget;
  oldAnswer: ChatMessage;
  /** The versions that were stored before, none of which is this turn's answer. */
  earlierAnswerIds: string[];
};

/** A turn of the screen's: a send (an edit is one), a regenerate, or neither when it was resumed. Its own token. */
export type Turn = {
  conversationId: string;
  modelId?: string;
  send?: SendArgs;
  regeneration?: Regeneration;
  sessionEnded: AbortSignal;
  releaseDialog: () => void;
};

export type ChatEntry = {
  messages: ChatMessage[];
  /** The newest turn, running or over. Only its results may change the entry. */
  turn?: Turn;
  /** The pending mark: the list is ahead of storage, and no read may replace it. */
  isPending?: boolean;
  regenerateTarget?: RegenerateStreamTarget;
  /** The message that the server hasn't taken: still on its way or, with `error`, refused. */
  unsent?: { args: SendArgs; error?: string };
  /** Why a turn that left nothing unsent failed. Told only until the chat is left. */
  failure?: { error: string; retry?: SendArgs };
  /** Created for a first message that the server hasn't taken yet. No list shows such a conversation. */
  isEmptyShell?: boolean;
  isSwitchingBranch?: boolean;
  /** The media tool switches while their write waits or runs. */
  unsavedMediaTools?: string[];
};

export const useChatEntries = create<Record<string, ChatEntry>>(() => ({}));

export function entryOf(conversationId: string | null): ChatEntry | undefined {
  return conversationId ? useChatEntries.getState()[conversationId] : undefined;
}

export function shownMessagesOf(conversationId: string | null): ChatMessage[] {
  return (entryOf(conversationId) ?? cachedConversation(conversationId))?.messages ?? [];
}

/** A new entry starts from the cached record's messages. */
export function updateEntry(conversationId: string, change: Partial<ChatEntry> = {}): void {
  const entry = { ...entryOf(conversationId), messages: shownMessagesOf(conversationId), ...change };
  useChatEntries.setState({ [conversationId]: entry });
}

export function isOpen(conversationId: string | null): boolean {
  return useAppStore.getState().activeConversationId === conversationId;
}

export function isNewestTurn(turn: Turn): boolean {
  return entryOf(turn.conversationId)?.turn === turn;
}

export function dropEntry(conversationId: string): void {
  useChatEntries.setState(({ [conversationId]: _dropped, ...others }) => others, true);
}

export function dropEntryIfIdle(conversationId: string): void {
  const entry = entryOf(conversationId);
  if (!entry || isOpen(conversationId) || isDialogHeld(conversationId)) return;
  if (!entry.unsent && !entry.isSwitchingBranch && !entry.unsavedMediaTools) dropEntry(conversationId);
}
