import { handleRegenerateWithModel } from '@/chat/branching/regenerate';
import { modelCatalog } from '@/chat/state/portalData';
import { screenState, setScreenState } from '@/chat/state/screenState';
import { resolveModelForDisplay } from '@/core/models/modelChoice';
import { useAppStore } from '@/state/useAppStore';
import { storeConversationModel } from './storeConversationModel';

/** Handles a choice in the model picker, which is open either for the chat or for one answer to regenerate. */
export function handleSelectModel(modelId: string): void {
  const model = resolveModelForDisplay(modelCatalog(), modelId);
  const { regenerateMessage } = screenState();
  if (regenerateMessage) {
    setScreenState({ sheet: null, regenerateMessage: null });
    if (model) void handleRegenerateWithModel(regenerateMessage, model);
    return;
  }

  const { activeConversationId, setSelectedChatModelId } = useAppStore.getState();
  setSelectedChatModelId(modelId);
  setScreenState({ hasPickedModel: true });
  if (model && activeConversationId) storeConversationModel(activeConversationId, model);
}
