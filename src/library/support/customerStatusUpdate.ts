import { parseTime } from '@/core/time/parseTime';
import { asRecord, asText, trimmedText } from '@/core/values/narrow';
import { isTerminalTicketStatus } from './ticketStatus';

/** What support told the customer when closing their ticket. */
export type CustomerStatusUpdate = { text: string; updated_at?: string; updated_by?: string };

export function getCustomerStatusUpdate(metadata: unknown): CustomerStatusUpdate | null {
  const update = asRecord(asRecord(metadata)?.customer_status_update);
  const text = trimmedText(update?.text);
  return text ? { text, updated_at: asText(update?.updated_at), updated_by: asText(update?.updated_by) } : null;
}

export function shouldShowCustomerStatusUpdate(ticket: { status: string; is_mine?: boolean; metadata?: unknown }) {
  const isOwnAndClosed = Boolean(ticket.is_mine) && isTerminalTicketStatus(ticket.status);
  return isOwnAndClosed && getCustomerStatusUpdate(ticket.metadata) !== null;
}

function formatTimestamp(value: string | null | undefined, locale?: string, timeZone?: string): string | null {
  if (!value) return null;
  const time = parseTime(value);
  if (time === undefined) return value;
  if (typeof Intl === 'undefined' || !Intl.DateTimeFormat) return new Date(time).toISOString();
  return new Intl.DateTimeFormat(locale, {
    year: 'numeric',
    month: 'short',
    day: 'numeric',
    hour: 'numeric',
    minute: '2-digit',
    timeZoneName: 'short',
    timeZone,
  }).format(time);
}

/** A text that is no time comes back as it is. */
export const formatCustomerStatusUpdateTimestamp = (value: string | null | undefined) => formatTimestamp(value);

export const formatCustomerStatusUpdateTimestampUtc = (value: string | null | undefined, locale = 'en-GB') =>
  formatTimestamp(value, locale, 'UTC');
