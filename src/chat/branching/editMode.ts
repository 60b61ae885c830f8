import { screenState, setScreenState, viewRequests } from '@/chat/state/screenState';
import { hasOutgoingMessage } from '@/chat/state/sendFlows';
import { changeComposerText, composerText, currentVisit } from '@/chat/state/visit';
import { joinDraftTexts } from '@/core/chat-turn/composerTexts';
import { messageText } from '@/core/messages/messageText';
import type { ChatMessage } from '@/core/messages/types';
import { useAppStore } from '@/state/useAppStore';

export function handleEditUserMessage(message: ChatMessage): void {
  // The composer still holds what is being sent, and would get it back after the edit.
  if (hasOutgoingMessage(useAppStore.getState().activeConversationId)) return;
  const { editTarget } = screenState();
  const typed = composerText();
  // The edit is under way. Whoever has emptied the composer gets the message's text again.
  if (message.nodeId && editTarget?.message.nodeId === message.nodeId && typed.trim()) {
    return viewRequests.emit('focusComposer');
  }
  const visit = currentVisit();
  const { leftEdit } = visit ?? {};
  if (visit) visit.leftEdit = undefined;
  const goesOn = leftEdit?.nodeId === message.nodeId;
  // All else that was typed waits for the end of this edit: also the edit before it, and one from an earlier visit whose
  // message hasn't been shown yet.
  const textBefore = joinDraftTexts(
    editTarget?.textBefore ?? '',
    editTarget && typed === messageText(editTarget.message) ? '' : typed,
    leftEdit && !goesOn ? leftEdit.text : '',
  );
  setScreenState({ editTarget: { message, textBefore } });
  changeComposerText(leftEdit && goesOn ? leftEdit.text : messageText(message));
  viewRequests.emit('focusComposer');
}

export function handleCancelEdit(): void {
  changeComposerText(screenState().editTarget?.textBefore ?? '');
  setScreenState({ editTarget: null });
}
