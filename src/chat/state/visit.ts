import { CHAT_SETTINGS_DRAFT_KEY } from '@/core/chat-settings/settingsKey';
import { nonBlankText } from '@/core/values/narrow';
import { noteChatChoice } from '@/state/chatChoice';
import { composerTextChanged } from '@/state/drafts/persistCurrentComposerDraft';
import { useAppStore } from '@/state/useAppStore';
import { screenState } from './screenState';

/** One stay in one chat. A draft that arrives late checks that its visit still lasts. */
export type Visit = {
  /** Null in the new chat, until its first message gives it a conversation. */
  conversationId: string | null;
  /** Where the composer's text is from. No draft replaces a typed one. */
  text: 'loading' | 'loaded' | 'typed';
  /** Parking before "restored" would erase the parked files and mentions. */
  parkedDraft: 'unread' | 'reading' | 'restored';
  /** A fingerprint of what the parked draft holds. A composer that still holds the same isn't parked again. */
  parkedContent?: string;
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
  visit = { conversationId, text: 'loading', parkedDraft: 'unread', ended: lifetime.signal };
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
  if (!visit) return;
  visit.text = 'typed';
  // During an edit the device keeps the text that the edit has pushed aside: the message itself is stored anyway.
  composerTextChanged(nonBlankText(screenState().editTarget?.textBefore) ?? text);
}
