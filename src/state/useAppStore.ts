import { create } from 'zustand';
import { onAccountChange } from '@/api/session/sessionCleanup';
import type { MediaPrivacyMode } from '@/core/media/forms/promptInput';

type MediaType = 'images' | 'music' | 'videos';

type AppState = {
  /** Null while the chat screen shows a new chat. */
  activeConversationId: string | null;
  activeSection: string;
  /** The chat composer's text. */
  draftMessage: string;
  /** The model that was picked in the open chat; empty while it goes on with its own. */
  pickedModelId: string;
  activeMediaType: MediaType;
  selectedMediaProvider: string;
  mediaPrompt: string;
  enhancedMediaPrompt: string;
  mediaPrivacyMode: MediaPrivacyMode;
};

type AppActions = {
  setActiveConversationId: (id: string | null) => void;
  setActiveSection: (section: string) => void;
  setDraftMessage: (text: string) => void;
  setPickedModelId: (id: string) => void;
  setActiveMediaType: (type: MediaType) => void;
  setSelectedMediaProvider: (provider: string) => void;
  setMediaPrompt: (text: string) => void;
  setEnhancedMediaPrompt: (text: string) => void;
  setMediaPrivacyMode: (mode: MediaPrivacyMode) => void;
};

const START_STATE: AppState = {
  activeConversationId: null,
  activeSection: 'chat',
  draftMessage: '',
  pickedModelId: '',
  activeMediaType: 'images',
  selectedMediaProvider: '',
  mediaPrompt: '',
  enhancedMediaPrompt: '',
  mediaPrivacyMode: 'quality-optimized',
};

/** What several screens share right now. In memory only; it outlives a sign-out, but not a change of account. */
export const useAppStore = create<AppState & AppActions>()((set) => ({
  ...START_STATE,
  setActiveConversationId: (activeConversationId) => set({ activeConversationId }),
  setActiveSection: (activeSection) => set({ activeSection }),
  setDraftMessage: (draftMessage) => set({ draftMessage }),
  setPickedModelId: (pickedModelId) => set({ pickedModelId }),
  // A provider and an enhanced prompt serve one media type only.
  setActiveMediaType: (activeMediaType) =>
    set((state) => ({
      activeMediaType,
      selectedMediaProvider: '',
      enhancedMediaPrompt: activeMediaType === state.activeMediaType ? state.enhancedMediaPrompt : '',
    })),
  setSelectedMediaProvider: (selectedMediaProvider) => set({ selectedMediaProvider }),
  setMediaPrompt: (mediaPrompt) => set({ mediaPrompt }),
  setEnhancedMediaPrompt: (enhancedMediaPrompt) => set({ enhancedMediaPrompt }),
  setMediaPrivacyMode: (mediaPrivacyMode) => set({ mediaPrivacyMode }),
}));

onAccountChange(() => useAppStore.setState(START_STATE));
