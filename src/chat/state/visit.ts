import type { useComposerUploads } from '@/composer/useComposerUploads';
import { CHAT_SETTINGS_DRAFT_KEY } from '@/core/chat-settings/settingsKey';
import type { useComposerMentions } from '@/mentions/useComposerMentions';
import { noteChatChoice } from '@/state/chatChoice';
import { useAppStore } from '@/state/useAppStore';

/** What the composer holds beside its text, which lies in the UI store. */
export type Composer = {
  uploads: Omit<ReturnType<typeof useComposerUploads>, 'attachments' | 'hasBlockingUploads'>;
  mentions: Pick<ReturnType<typeof useComposerMentions>, 'getMentions' | 'resetMentions'>;
};

/** One stay in one chat. A draft that arrives late checks that its visit still lasts. */
export type Visit = {
  /** Null in the new chat, until its first message gives it a conversation. */
  conversationId: string | null;
  composer: Composer;
  /** The composer's text is this chat's: its draft has arrived, or the user was quicker. */
  ownsText: boolean;
  hasTyped: boolean;
  /** Parking before "restored" would write the parked files and mentions away. */
  parkedDraft: 'unread' | 'reading' | 'restored';
};

let visit: Visit | undefined;

/** None while no chat screen is mounted. */
export function currentVisit(): Visit | undefined {
  return visit;
}

export function beginVisit(conversationId: string | null, composer: Composer): Visit {
  visit = { conversationId, composer, ownsText: false, hasTyped: false, parkedDraft: 'unread' };
  return visit;
}

export function endVisit(): void {
  visit = undefined;
}

/** Under which a chat keeps its settings and its text on the device. */
export function chatKey(conversationId: string | null): string {
  return conversationId ?? CHAT_SETTINGS_DRAFT_KEY;
}

export function composerText(): string {
  return useAppStore.getState().draftMessage;
}

/** A change that the user made or asked for. No draft replaces it. */
export function changeComposerText(text: string): void {
  if (visit) Object.assign(visit, { ownsText: true, hasTyped: true });
  noteChatChoice();
  useAppStore.getState().setDraftMessage(text);
}
