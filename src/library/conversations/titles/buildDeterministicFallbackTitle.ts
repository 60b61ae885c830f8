import { FIELD_ENCRYPTION_OPEN_TAG } from '@/core/encryption/fieldEnvelope';
import type { MentionItem } from '@/core/mentions/types';
import { replaceClosedSpans } from '@/core/values/replaceClosedSpans';
import {
  FALLBACK_TITLE,
  MAX_TITLE_LENGTH,
  MIN_TITLE_LENGTH,
  PASTED_CONTENT_TAG,
  stripMentionTokensForTitle,
} from './titleText';

const INTERNAL_TOOL_BLOCK = /<internal_tool>[\s\S]*?(<\/internal_tool>|$)/gi;
const MARKUP_TAG = /<[^>]+(>|$)/g;
const REQUEST_PHRASE =
  /^(?:please\s+)?(?:can you|could you|would you|i need|i want|generate|create|make|write|draw)\s+/i;
const CLIP_MARK = '...';

function withoutMarkup(text: string): string {
  const withoutTools = replaceClosedSpans(text, INTERNAL_TOOL_BLOCK, ' ').replace(PASTED_CONTENT_TAG, ' ');
  return replaceClosedSpans(withoutTools, MARKUP_TAG, ' ').replace(/\s+/g, ' ').trim();
}

function clipAtWord(title: string): string {
  if (title.length <= MAX_TITLE_LENGTH) return title;
  const lastSpace = title.lastIndexOf(' ', MAX_TITLE_LENGTH);
  return title.slice(0, lastSpace > 0 ? lastSpace : MAX_TITLE_LENGTH - CLIP_MARK.length) + CLIP_MARK;
}

/** A title made of a message's first sentence, for when no model supplies one. */
export function buildDeterministicFallbackTitle(text: string, mentions?: readonly MentionItem[] | null): string {
  if (text.includes(FIELD_ENCRYPTION_OPEN_TAG)) return FALLBACK_TITLE;

  const plain = withoutMarkup(stripMentionTokensForTitle(text, mentions));
  const sentence = plain.split(/[.!?]/, 1)[0]?.trim() || plain;
  const subject = sentence.replace(REQUEST_PHRASE, '');
  if (subject.length < MIN_TITLE_LENGTH) return FALLBACK_TITLE;
  return clipAtWord(subject.charAt(0).toUpperCase() + subject.slice(1));
}
