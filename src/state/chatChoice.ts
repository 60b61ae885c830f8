import { onAccountChange } from '@/api/session/sessionCleanup';
import { useAppStore } from './useAppStore';

let hasChosen = false;

/** The user asked for a new chat, or began to fill one. */
export function noteChatChoice(): void {
  hasChosen = true;
}

/** Once this holds, reopening the last conversation would take away what the user is looking at. */
export function hasChosenChat(): boolean {
  return hasChosen || useAppStore.getState().activeConversationId !== null;
}

useAppStore.subscribe(({ activeConversationId, pickedModelId }) => {
  if (activeConversationId || pickedModelId) noteChatChoice();
});
onAccountChange(() => (hasChosen = false));
