import { messageText } from '@/core/messages/messageText';
import type { ChatMessage } from '@/core/messages/types';

const PLAN_REVISION_PREFIX = 'Please revise the plan based on these revision notes:';

/** True for a request that the user wrote, as against the messages that a plan's run sends in their name. */
export function isFreshPlanSourceUserMessage(message: ChatMessage): boolean {
  if (message.role !== 'user' || message.metadata?.isToolContinuationTrigger) return false;
  const text = messageText(message).trim();
  return text !== '' && !text.startsWith(PLAN_REVISION_PREFIX);
}

export function deriveFreshPlanSourcePrompt(conversation: { messages?: readonly ChatMessage[] }): string | undefined {
  return conversation.messages?.find(isFreshPlanSourceUserMessage)?.content.trim();
}
