import { CHAT_SETTINGS_DRAFT_KEY } from '@/core/chat-settings/settingsKey';
import type { UnfinishedEdit } from '@/core/drafts/types';
import { noteChatChoice } from '@/state/chatChoice';
import { composerChanged } from '@/state/drafts/openDraft';
import { useAppStore } from '@/state/useAppStore';

/** One stay in one chat. */
export type Visit = {
  /** Null in the new chat, until its first message gives it a conversation. */
  conversationId: string | null;
  /** An edit from an earlier visit, which goes on once its message is found. */
  leftEdit?: UnfinishedEdit;
  /** The text that the composer was last filled with. */
  filledText?: string;
  ended: AbortSignal;
};

let visit: Visit | undefined;
let lifetime: AbortController | undefined;

/** There is no visit while no chat screen is mounted. */
export function currentVisit(): Visit | undefined {
  return visit;
}

export function beginVisit(conversationId: string | null): Visit {
  endVisit();
  lifetime = new AbortController();
  visit = { conversationId, ended: lifetime.signal };
  return visit;
}

export function endVisit(): void {
  visit = undefined;
  lifetime?.abort();
}

/** The key under which a chat keeps its settings and its text on the device. */
export function chatKey(conversationId: string | null): string {
  return conversationId ?? CHAT_SETTINGS_DRAFT_KEY;
}

export function composerText(): string {
  return useAppStore.getState().draftMessage;
}

/** Applies a change that the user made or asked for. */
export function changeComposerText(text: string): void {
  noteChatChoice();
  useAppStore.getState().setDraftMessage(text);
  composerChanged();
}
