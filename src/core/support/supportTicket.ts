import type { UnknownRecord } from '@/core/values/narrow';

export const SUPPORT_PRODUCT_ID = 'prod_quorvel';
export const SUPPORT_TICKET_CATEGORIES = ['ui', 'integration', 'ai', 'productivity', 'other'] as const;

export type SupportTicketCategory = (typeof SUPPORT_TICKET_CATEGORIES)[number];

/** The body of a ticket, from the settings forms and from the complaint sheet. */
export type SupportTicketRequest = {
  type: 'bug' | 'feature' | 'complaint';
  product_id: string;
  title: string;
  description: string;
  category: SupportTicketCategory | 'ai_content';
  metadata: UnknownRecord & { source: 'mobile-app' };
};

export type SupportTicketForm = {
  type: 'bug' | 'feature';
  title: string;
  description: string;
  category: SupportTicketCategory;
};

export function isSupportTicketSubmittable({ title, description }: Pick<SupportTicketForm, 'title' | 'description'>) {
  return title.trim() !== '' && description.trim() !== '';
}

export function buildSupportTicketBody({
  type,
  title,
  description,
  category,
}: SupportTicketForm): SupportTicketRequest {
  return {
    type,
    product_id: SUPPORT_PRODUCT_ID,
    title: title.trim(),
    description: description.trim(),
    category,
    metadata: { source: 'mobile-app' },
  };
}
