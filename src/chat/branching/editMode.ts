import { screenState, setScreenState, viewRequests } from '@/chat/state/screenState';
import { hasOutgoingMessage } from '@/chat/state/sendFlows';
import { changeComposerText, composerText } from '@/chat/state/visit';
import { messageText } from '@/core/messages/messageText';
import type { ChatMessage } from '@/core/messages/types';
import { useAppStore } from '@/state/useAppStore';

export function handleEditUserMessage(message: ChatMessage): void {
  // The composer still holds what is being sent, and would get it back after the edit.
  if (hasOutgoingMessage(useAppStore.getState().activeConversationId)) return;
  // When one edit follows another directly, the text to restore is still the one from before the first.
  const textBefore = screenState().editTarget?.textBefore ?? composerText();
  setScreenState({ editTarget: { message, textBefore } });
  changeComposerText(messageText(message));
  viewRequests.emit('focusComposer');
}

export function handleCancelEdit(): void {
  changeComposerText(screenState().editTarget?.textBefore ?? '');
  setScreenState({ editTarget: null });
}
