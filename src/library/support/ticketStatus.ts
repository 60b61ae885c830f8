type StatusLook = { color: string; textShade: number; darkTextShade: number; iconKind: string };

const look = (color: string, iconKind: string, textShade = 700, darkTextShade = 300): StatusLook => ({
  color,
  textShade,
  darkTextShade,
  iconKind,
});

const STATUS_LOOKS = new Map([
  ['open', look('amber', 'alert-circle', 800, 200)],
  ['in_progress', look('blue', 'clock')],
  ['in_review', look('purple', 'search')],
  ['on_hold', look('yellow', 'player-pause', 800, 200)],
  ['completed', look('green', 'circle-check')],
  ['rejected', look('red', 'circle-x')],
  ['planned', look('teal', 'check')],
  ['gathering_interest', look('indigo', 'trending-up')],
]);

const UNKNOWN_STATUS_CLASSES =
  'bg-gray-100 text-gray-700 dark:bg-gray-700 dark:text-gray-300 border-gray-200 dark:border-gray-600';

export const normalizeSupportTicketStatus = (status: string) => status.trim().toLowerCase().replace(/\s+/g, '_');

export const isTerminalTicketStatus = (status: string) =>
  ['completed', 'rejected'].includes(normalizeSupportTicketStatus(status));

export const formatSupportTicketStatusLabel = (status: string) =>
  normalizeSupportTicketStatus(status).replaceAll('_', ' ');

/** Utility style classes for clients that are styled by class names. */
export function getSupportTicketStatusClasses(status: string): string {
  const found = STATUS_LOOKS.get(normalizeSupportTicketStatus(status));
  if (!found) return UNKNOWN_STATUS_CLASSES;
  const { color, textShade, darkTextShade } = found;
  return [
    `bg-${color}-100 text-${color}-${textShade}`,
    `dark:bg-${color}-900/30 dark:text-${color}-${darkTextShade}`,
    `border-${color}-200 dark:border-${color}-800/50`,
  ].join(' ');
}

export function getSupportTicketStatusIconKind(status: string): string {
  return STATUS_LOOKS.get(normalizeSupportTicketStatus(status))?.iconKind ?? 'bug';
}
