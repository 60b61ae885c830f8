import { serializeMentionPlainText } from '@/core/mentions/serializeMentionPlainText';
import type { MentionItem } from '@/core/mentions/types';

export const FALLBACK_TITLE = 'Conversation';
export const MIN_TITLE_LENGTH = 3;
export const MAX_TITLE_LENGTH = 100;
export const PASTED_CONTENT_TAG = /\[pasted-content-\d+\]\s*/gi;

export function stripMentionTokensForTitle(text: string, mentions?: readonly MentionItem[] | null): string {
  const tokens = (mentions ?? []).map((mention) => serializeMentionPlainText(mention)).filter(Boolean);
  return tokens.reduce(
    (rest, token) =>
      rest
        .split(token)
        .map((piece, index) => (index > 0 ? piece.trimStart() : piece))
        .join(''),
    text,
  );
}

/** A title that held nothing else becomes "Conversation". */
export function stripPastedContentTagFromTitle(title: string): string {
  const stripped = title.replace(PASTED_CONTENT_TAG, '');
  return stripped === title ? title : stripped.trim() || FALLBACK_TITLE;
}
