import { apiRequest, sendJson } from '@/api/client/apiRequest';
import { requireDocument } from '@/api/client/responseBody';
import { asText, type UnknownRecord } from '@/core/values/narrow';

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

/** The articles by language code. */
export async function fetchDocsList(): Promise<UnknownRecord> {
  return requireDocument(await apiRequest('/api/docs?list=true'), 'the help articles');
}

/** Returns the article's markdown. */
export async function fetchDocContent(language: string, fileName: string): Promise<string> {
  const path = `/api/docs?lang=${encodeURIComponent(language)}&file=${encodeURIComponent(fileName)}`;
  return asText(requireDocument(await apiRequest(path), 'the article').content) ?? '';
}
