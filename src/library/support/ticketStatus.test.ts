import { expect, test } from 'vitest';
import { formatCustomerStatusUpdateTimestampUtc, shouldShowCustomerStatusUpdate } from './customerStatusUpdate';
import {
  formatSupportTicketStatusLabel,
  getSupportTicketStatusClasses,
  getSupportTicketStatusIconKind,
} from './ticketStatus';

test.each([
  [
    ' On   Hold ',
    'on hold',
    'player-pause',
    'bg-yellow-100 text-yellow-800 dark:bg-yellow-900/30 dark:text-yellow-200',
  ],
  ['in_progress', 'in progress', 'clock', 'dark:text-blue-300 border-blue-200 dark:border-blue-800/50'],
  ['constructor', 'constructor', 'bug', 'bg-gray-100 text-gray-700 dark:bg-gray-700'],
])('the status "%s"', (status, label, icon, classes) => {
  expect(formatSupportTicketStatusLabel(status)).toBe(label);
  expect(getSupportTicketStatusIconKind(status)).toBe(icon);
  expect(getSupportTicketStatusClasses(status)).toContain(classes);
});

test.each([
  [true, 'Completed', 'Fixed', true],
  [false, 'completed', 'Fixed', false],
  [true, 'open', 'Fixed', false],
  [true, 'rejected', ' ', false],
])('an update shows for own %s, %s, "%s": %s', (is_mine, status, text, shows) => {
  expect(shouldShowCustomerStatusUpdate({ is_mine, status, metadata: { customer_status_update: { text } } })).toBe(
    shows,
  );
});

test.each([
  ['', null],
  ['soon', 'soon'],
  ['2026-03-05T14:07:00+01:00', '5 Mar 2026, 13:07 UTC'],
])('the time "%s" reads %s', (value, text) => {
  expect(formatCustomerStatusUpdateTimestampUtc(value)).toBe(text);
});
