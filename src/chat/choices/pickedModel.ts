/** The model that was picked in an existing chat. The device keeps it beside the chat's text until a message has used it. */
import { perSession } from '@/api/session/sessionSignal';
import type { Visit } from '@/chat/state/visit';
import { deviceKeyPrefixes } from '@/platform/keyValueStore/deviceKeys';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';
import { logWarning } from '@/platform/log';
import { useAppStore } from '@/state/useAppStore';

const keyOf = (conversationId: string) => `${deviceKeyPrefixes.pickedModel}${conversationId}` as const;

const newChat = perSession(() => ({ pickedModelId: '' }));

function logFailure(error: unknown): null {
  logWarning('pickedModel', 'failed to access the picked model', error);
  return null;
}

export function keepPickedModel(conversationId: string, modelId: string): void {
  keyValueStore.set(keyOf(conversationId), modelId).catch(logFailure);
}

export function forgetPickedModel(conversationId: string): void {
  keyValueStore.remove(keyOf(conversationId)).catch(logFailure);
}

/** The chat goes on with the model of its last message. One that was picked after the send is kept for the next. */
export async function notePickedModelUsed(conversationId: string, modelId: string | undefined): Promise<void> {
  const picked = await keyValueStore.get(keyOf(conversationId)).catch(logFailure);
  if (picked && picked === modelId) forgetPickedModel(conversationId);
}

/** Selects the model again in the chat that was just opened, unless another one was picked meanwhile. */
export async function restorePickedModel({ conversationId, ended }: Visit): Promise<void> {
  const modelId = conversationId && (await keyValueStore.get(keyOf(conversationId)).catch(logFailure));
  const { pickedModelId, setPickedModelId } = useAppStore.getState();
  if (modelId && !ended.aborted && !pickedModelId) setPickedModelId(modelId);
}

/**
 * Remembers the model that was picked for the new chat's text, which may be opened from the chat list. The next new
 * chat begins with the default model.
 */
export function noteNewChatLeft(): void {
  newChat().pickedModelId = useAppStore.getState().pickedModelId;
}

/** Returns the model that was picked for the text which the new chat was left with. */
export function pickedForLeftText(): string {
  return newChat().pickedModelId;
}
