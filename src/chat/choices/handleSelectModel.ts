import { handleRegenerateWithModel } from '@/chat/branching/regenerate';
import { pickChatModel } from '@/chat/pickChatModel';
import { modelCatalog } from '@/chat/state/portalData';
import { screenState, setScreenState } from '@/chat/state/screenState';
import { chooseModel } from '@/core/models/chooseModel';

/** Handles a choice in the model picker, which is open either for the chat or for one answer to regenerate. */
export function handleSelectModel(modelId: string): void {
  const { regenerateMessage } = screenState();
  if (!regenerateMessage) return pickChatModel(modelId);

  setScreenState({ sheet: null, regenerateMessage: null });
  const { entry } = chooseModel({ picked: modelId }, modelCatalog());
  if (entry) void handleRegenerateWithModel(regenerateMessage, entry);
}
