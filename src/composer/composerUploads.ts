import { createUploadsController } from '@/composer/uploads/createUploadsController';
import { useAppStore } from '@/state/useAppStore';

/** The files of each chat that go with its next message. */
export const { store: composerUploadsStore, actions: composerUploads } = createUploadsController({
  conversationId: () => useAppStore.getState().activeConversationId,
});
