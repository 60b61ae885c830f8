import { createUploadsController } from '@/composer/uploads/createUploadsController';
import { useAppStore } from '@/state/useAppStore';

/** The files that go with the open chat's next message. The chat screen empties the list when another chat opens. */
export const {
  store: composerUploadsStore,
  leftFiles: leftFilesStore,
  actions: composerUploads,
} = createUploadsController({ conversationId: () => useAppStore.getState().activeConversationId });
