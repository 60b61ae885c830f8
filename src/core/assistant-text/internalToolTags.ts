import { findSpans, removeRanges, type Span } from './spans';

/**
 * One closed internal tool tag, with its body captured. It keeps its search position: reset `lastIndex` before a
 * scan. `findInternalToolTags` finds the same tags, and stays fast on a text full of unclosed ones.
 * @public
 */
export const INTERNAL_TOOL_TAG_DISPLAY_REGEX = /<internal_tool>([\s\S]*?)<\/internal_tool>/gi;

const TAG_NAME = 'internal_tool';
const OPENER = /<internal_tool>/gi;
const CLOSER = /<\/internal_tool>/gi;
const PARTIAL_OPENER = /<internal(?:_(?:t(?:o(?:ol?)?)?)?)?$/;
const ORPHANED_TAIL = /(?:^|\n)[^\n<]*\}<\/internal_tool>/gi;
const MEDIA_MARKER_OPENER = /\[MEDIA:(?:image|music|video|model3d):(?!\])/gi;
const MEDIA_TOOL_REQUEST = /["'](?:tool|tool_name)["']\s*:\s*["'](generate_(?:image|music|video|3d))["']/i;

export function mentionsInternalTool(text: string): boolean {
  return text.includes(TAG_NAME);
}

export function findInternalToolTags(text: string): Span[] {
  return findSpans(text, OPENER, CLOSER).spans;
}

export function stripInternalToolTagsForDisplay(text: string): string {
  if (!mentionsInternalTool(text)) return text;
  return removeRanges(text, findInternalToolTags(text)).replace(ORPHANED_TAIL, '\n');
}

export function detectIncompleteInternalToolTag(text: string): { isIncomplete: boolean; contentBefore: string } {
  const cut = findSpans(text, OPENER, CLOSER).unclosed?.index ?? text.search(PARTIAL_OPENER);
  return { isIncomplete: cut !== -1, contentBefore: cut === -1 ? text : text.slice(0, cut) };
}

/** The media tool that a tag asks for, as long as no media marker in the text answers it. */
export function getPendingMediaToolName(text: string): string | undefined {
  if (!mentionsInternalTool(text)) return undefined;
  if (findSpans(text, MEDIA_MARKER_OPENER, /\]/g).spans.length > 0) return undefined;

  for (const tag of findInternalToolTags(text)) {
    const name = MEDIA_TOOL_REQUEST.exec(tag.body)?.[1];
    if (name) return name.toLowerCase();
  }
  return undefined;
}
