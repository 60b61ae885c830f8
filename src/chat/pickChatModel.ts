import { keepPickedModel } from '@/chat/choices/pickedModel';
import { storeConversationModel } from '@/chat/choices/storeConversationModel';
import { modelCatalog } from '@/chat/state/portalData';
import { chooseModel } from '@/core/models/chooseModel';
import { useAppStore } from '@/state/useAppStore';

/** Makes a model the open chat's own choice, which the conversation's next read doesn't undo. */
export function pickChatModel(modelId: string, logTag?: string): void {
  const { activeConversationId, setPickedModelId } = useAppStore.getState();
  setPickedModelId(modelId);
  if (!activeConversationId) return;
  keepPickedModel(activeConversationId, modelId);
  const { entry } = chooseModel({ picked: modelId }, modelCatalog());
  if (entry) storeConversationModel(activeConversationId, entry, logTag);
}
