import { apiRequest, sendJson } from '@/api/client/apiRequest';
import type { UnknownRecord } from '@/core/values/narrow';

export type SupportTicket = {
  title?: string;
  subject?: string;
  type?: string;
  priority?: string;
  metadata?: UnknownRecord;
  [field: string]: unknown;
};

/** Sends a complete ticket as it is. */
export function submitSupportTicket(ticket: SupportTicket): Promise<unknown> {
  return sendJson('POST', '/api/support/tickets', ticket);
}

/** Sends a ticket after filling in what it lacks. */
export function createSupportTicket(ticket: SupportTicket): Promise<unknown> {
  return submitSupportTicket({
    ...ticket,
    title: ticket.title || ticket.subject || 'Mobile support request',
    type: ticket.type || 'bug',
    metadata: { source: 'mobile-app', priority: ticket.priority, ...ticket.metadata },
  });
}

export function fetchDocsList(): Promise<unknown> {
  return apiRequest('/api/docs?list=true');
}

export function fetchDocContent(language: string, fileName: string): Promise<unknown> {
  return apiRequest(`/api/docs?lang=${encodeURIComponent(language)}&file=${encodeURIComponent(fileName)}`);
}
