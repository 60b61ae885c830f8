import type { FileContent } from '@/core/uploads/types';
import { asText, finiteNumber, recordsIn } from '@/core/values/narrow';

const REFERENCE_BLOCK_EDGE_LINES = 10;
const REFERENCE_BLOCK_FRAME_CHARS = 260;

/** A pasted text kept as a reference is sent as its first and last lines, also where these overlap. */
export function estimateReferenceBlockChars(text: string): number {
  const lines = text.split('\n');
  const shown =
    lines.length > REFERENCE_BLOCK_EDGE_LINES
      ? [...lines.slice(0, REFERENCE_BLOCK_EDGE_LINES), ...lines.slice(-REFERENCE_BLOCK_EDGE_LINES)]
      : lines;
  return shown.reduce((sum, line) => sum + line.length + 1, REFERENCE_BLOCK_FRAME_CHARS);
}

function attachmentChars({ text, metadata }: Partial<FileContent>): number {
  if (metadata?.is_pasted_content === true && metadata.paste_mode === 'reference') {
    return text ? estimateReferenceBlockChars(text) : 0;
  }
  return Math.max(0, finiteNumber(Number(metadata?.char_count ?? text?.length)) ?? 0);
}

export function estimateComposerAttachmentChars(attachments: readonly Partial<FileContent>[]): number {
  return attachments.reduce((sum, attachment) => sum + attachmentChars(attachment), 0);
}

/** Content is a text, or a list of parts of which only the text parts count. */
export function extractMessageTextChars(content: unknown): number {
  if (typeof content === 'string') return content.length;
  return recordsIn(content)
    .filter((part) => part.type === 'text')
    .reduce((sum, part) => sum + (asText(part.text)?.length ?? 0), 0);
}

export function lastUserTurnCharEstimate(messages: readonly { role: string; content?: unknown }[]): number {
  return extractMessageTextChars(messages.findLast(({ role }) => role === 'user')?.content);
}
