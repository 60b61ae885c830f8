import { FIELD_ENCRYPTION_OPEN_TAG } from '@/core/encryption/fieldEnvelope';
import { MAX_TITLE_LENGTH, MIN_TITLE_LENGTH } from './titleText';

const RECENT_TITLE_COUNT = 10;

// With the lookbehind, a run of signs is tried only from its start. Without it, a long run would be tried again from
// each sign.
const OUTER_QUOTES = /^["'`]+|(?<!["'`])["'`]+$/g;
const TRAILING_PUNCTUATION = /(?<![.!?;,:-])[.!?;,:-]+$/;

function isAwaitingTitle(title: string): boolean {
  return title === 'New Conversation' || title.startsWith('Generating #');
}

/** Cleans what a model offered as a title; undefined when it doesn't make one. */
export function normalizeGeneratedTitle(text: string | null | undefined): string | undefined {
  const title = (text ?? '')
    .replace(OUTER_QUOTES, '')
    .replace(/\s+/g, ' ')
    .trim()
    .replace(TRAILING_PUNCTUATION, '')
    .trim();
  if (title.length < MIN_TITLE_LENGTH || title.length > MAX_TITLE_LENGTH) return undefined;
  if (title.includes(FIELD_ENCRYPTION_OPEN_TAG) || title === 'New conversation' || isAwaitingTitle(title))
    return undefined;
  return title;
}

/** The last ten real titles, in the order of the list. */
export function getRecentTitles(
  conversations: readonly { id: string; title?: string }[],
  excludeId?: string,
): string[] {
  return conversations
    .flatMap(({ id, title }) => (id !== excludeId && title && !isAwaitingTitle(title) ? title : []))
    .slice(-RECENT_TITLE_COUNT);
}
