import { create } from 'zustand';
import { onAccountChange } from '@/api/session/sessionCleanup';
import {
  copyChatSettings,
  defaultChatSettings,
  mergeChatSettings,
  type ChatSettingsPatch,
} from '@/core/chat-settings/chatSettings';
import { hydrateChatSettings, type HydrationNotes } from '@/core/chat-settings/hydrateChatSettings';
import { CHAT_SETTINGS_DRAFT_KEY } from '@/core/chat-settings/settingsKey';
import type { Conversation } from '@/core/conversations/types';
import type { ChatSettings } from '@/core/settings/types';

type ChatSettingsStore = {
  /** The settings by conversation id. The new chat's are under `CHAT_SETTINGS_DRAFT_KEY`. */
  byKey: Record<string, ChatSettings>;
  notesByKey: Record<string, HydrationNotes>;
  /** Returns a copy that the caller may change. */
  get: (key: string) => ChatSettings;
  patch: (key: string, patch: ChatSettingsPatch) => void;
  hydrate: (
    key: string,
    conversation?: Conversation | null,
    orvaneMode?: string | null,
    simplifiedChatView?: unknown,
  ) => void;
  reset: (key: string) => void;
  /** Moves the new chat's settings to its conversation and returns a copy of them. */
  promoteDraftToConversation: (conversationId: string) => ChatSettings;
};

/** All keys without an entry share this record: a fresh one for each read would re-render its view without end. */
const DEFAULT_SETTINGS = defaultChatSettings();

/** Each chat's settings, in memory only. `watchOpenChatSettings` fills it. */
export const useChatSettingsStore = create<ChatSettingsStore>()((set, getState) => {
  const held = (key: string) => getState().byKey[key] ?? DEFAULT_SETTINGS;
  const hold = (key: string, settings: ChatSettings, notes: HydrationNotes = {}) =>
    set(({ byKey, notesByKey }) => ({
      byKey: { ...byKey, [key]: settings },
      notesByKey: { ...notesByKey, [key]: notes },
    }));

  return {
    byKey: {},
    notesByKey: {},

    get: (key) => copyChatSettings(held(key)),

    patch: (key, patch) => hold(key, mergeChatSettings(held(key), patch), getState().notesByKey[key]),

    hydrate(key, conversation, orvaneMode, simplifiedChatView) {
      const { byKey, notesByKey } = getState();
      const { settings, notes } = hydrateChatSettings(
        { conversation, orvaneMode, simplifiedChatView },
        byKey[key],
        notesByKey[key],
      );
      hold(key, settings, notes);
    },

    reset: (key) => hold(key, defaultChatSettings()),

    promoteDraftToConversation(conversationId) {
      const { [CHAT_SETTINGS_DRAFT_KEY]: draft = defaultChatSettings(), ...others } = getState().byKey;
      const { [CHAT_SETTINGS_DRAFT_KEY]: draftNotes = {}, ...otherNotes } = getState().notesByKey;
      set({
        byKey: { ...others, [conversationId]: draft },
        notesByKey: { ...otherNotes, [conversationId]: draftNotes },
      });
      return copyChatSettings(draft);
    },
  };
});

onAccountChange(() => useChatSettingsStore.setState({ byKey: {}, notesByKey: {} }));

export function useChatSettings(key: string): ChatSettings {
  return useChatSettingsStore((store) => store.byKey[key] ?? DEFAULT_SETTINGS);
}
