import type { ContextReference } from './contextReferences';

const OPENER = '\n\nReference Materials:\n';
const SEPARATOR = '\n\n';
const CLOSER = '\nUse the above reference materials to inform this request.';
const TRUNCATED = '...[truncated]';

const LABELS = { chat: 'Referenced Chat', web: 'Referenced Web Page', file: 'Referenced File' };

function cutTo(text: string, length: number): string {
  if (text.length <= length) return text;
  return length > TRUNCATED.length ? text.slice(0, length - TRUNCATED.length) + TRUNCATED : text.slice(0, length);
}

/** Appends as much of the references as `maxChars` leaves room for. The prompt itself comes first. */
export function appendReferencesToPrompt(
  prompt: string,
  references: readonly ContextReference[],
  { maxChars = Infinity }: { maxChars?: number } = {},
): string {
  let text = prompt.trim();
  const room = () => maxChars - text.length;
  if (references.length === 0) return text;
  if (room() <= OPENER.length) return text.slice(0, maxChars);

  text += OPENER;
  for (const { type, name, extractedText } of references) {
    const header = `--- ${LABELS[type]}: ${name} ---\n`;
    if (room() <= header.length) break;
    text += header;
    if (!extractedText) {
      text += '\n';
      continue;
    }
    text += cutTo(extractedText, room());
    if (room() <= SEPARATOR.length) break;
    text += SEPARATOR;
  }
  return room() > CLOSER.length ? text + CLOSER : text;
}
