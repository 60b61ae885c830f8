import { shownMessagesOf } from '@/chat/state/chatEntries';
import { screenState, setScreenState, viewRequests } from '@/chat/state/screenState';
import { changeComposerText, composerText } from '@/chat/state/visit';
import { messageText } from '@/core/messages/messageText';
import type { ChatMessage } from '@/core/messages/types';
import { useAppStore } from '@/state/useAppStore';

export function handleEditUserMessage(message: ChatMessage): void {
  const messageIndex = shownMessagesOf(useAppStore.getState().activeConversationId).findIndex(
    (shown) => shown === message || (shown.role === 'user' && !!shown.nodeId && shown.nodeId === message.nodeId),
  );
  if (messageIndex < 0) return;
  // From one edit straight into another, the text to put back is still the one from before the first.
  const textBefore = screenState().editTarget?.textBefore ?? composerText();
  setScreenState({ editTarget: { message, messageIndex, textBefore } });
  changeComposerText(messageText(message));
  viewRequests.emit('focusComposer');
}

export function handleCancelEdit(): void {
  changeComposerText(screenState().editTarget?.textBefore ?? '');
  setScreenState({ editTarget: null });
}
