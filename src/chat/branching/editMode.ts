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
  const visit = currentVisit();
  const { leftEdit } = visit ?? {};
  if (visit) visit.leftEdit = undefined;
  const goesOn = leftEdit?.nodeId === message.nodeId;
  // An edit from an earlier visit whose message hasn't been shown yet would be overwritten: its text waits as well.
  const waiting = leftEdit && !goesOn ? joinDraftTexts(composerText(), leftEdit.text) : composerText();
  // When one edit follows another directly, the text to restore is still the one from before the first.
  const textBefore = screenState().editTarget?.textBefore ?? waiting;
  setScreenState({ editTarget: { message, textBefore } });
  changeComposerText(leftEdit && goesOn ? leftEdit.text : messageText(message));
  viewRequests.emit('focusComposer');
}

export function handleCancelEdit(): void {
  changeComposerText(screenState().editTarget?.textBefore ?? '');
  setScreenState({ editTarget: null });
}
