import { keepPickedModel } from '@/chat/choices/pickedModel';
import { storeConversationModel } from '@/chat/choices/storeConversationModel';
import { modelCatalog } from '@/chat/state/portalData';
import { setScreenState } from '@/chat/state/screenState';
import { resolveModelForDisplay } from '@/core/models/modelChoice';
import { useAppStore } from '@/state/useAppStore';

/** Makes a model the open chat's own choice, which the conversation's next read doesn't undo. */
export function pickChatModel(modelId: string, logTag?: string): void {
  const { activeConversationId, setSelectedChatModelId } = useAppStore.getState();
  setSelectedChatModelId(modelId);
  setScreenState({ hasPickedModel: true });
  if (!activeConversationId) return;
  keepPickedModel(activeConversationId, modelId);
  const model = resolveModelForDisplay(modelCatalog(), modelId);
  if (model) storeConversationModel(activeConversationId, model, logTag);
}
