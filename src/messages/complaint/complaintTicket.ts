import type { Conversation } from '@/core/conversations/types';
import type { ChatMessage } from '@/core/messages/types';
import { SUPPORT_PRODUCT_ID } from '@/core/support/supportTicket';
import { asText } from '@/core/values/narrow';
import type { Translate } from '@/i18n/translate';

export const COMPLAINT_REASONS = [
  'hate_speech',
  'violence',
  'sexual_content',
  'misinformation',
  'privacy_violation',
  'copyright',
  'bias',
  'other',
] as const;

export type ComplaintReason = (typeof COMPLAINT_REASONS)[number];

type Complaint = {
  reason: ComplaintReason;
  description: string;
  conversation: Conversation;
  message: ChatMessage;
  messageIndex: number;
};

export function buildComplaintTicket(
  { reason, description, conversation, message, messageIndex }: Complaint,
  t: Translate,
) {
  return {
    type: 'complaint',
    category: 'ai_content',
    product_id: SUPPORT_PRODUCT_ID,
    title: `AI Content Complaint: ${t(`common.chat.flagMessage.reasons.${reason}.label`)}`,
    description: description.trim(),
    metadata: {
      complaint_reason: reason,
      conversation_id: conversation.id,
      conversation_title: conversation.title || undefined,
      reported_message_index: messageIndex,
      reported_message_node_id: message.nodeId || undefined,
      reported_message_role: message.role,
      ai_model: asText(message.metadata?.modelName) ?? 'unknown',
      conversation_consent: true,
    },
  } as const;
}
