import { resolveLastCompletedAssistantIndex } from '@/core/message-list/conversationActions';
import { SCROLL_TO_BOTTOM_BUTTON_GAP, SCROLL_TO_BOTTOM_BUTTON_SIZE } from '@/core/message-list/scrollRules';
import type { ChatMessage } from '@/core/messages/types';

export function canShareConversationFromMessage(messages: readonly ChatMessage[], index: number): boolean {
  return resolveLastCompletedAssistantIndex(messages) === index;
}

export function canDownloadConversationFromMessage(messages: readonly ChatMessage[], index: number): boolean {
  return canShareConversationFromMessage(messages, index);
}

export function clearsScrollToBottomButton(height: number): boolean {
  return height >= SCROLL_TO_BOTTOM_BUTTON_SIZE + SCROLL_TO_BOTTOM_BUTTON_GAP;
}
