import { isRecord } from '@/core/values/narrow';
import type { MentionItem } from './types';

/** How a mention reads inside a message's text: `@title`, or `/kb path` for a knowledge base path. */
export function serializeMentionPlainText(mention: MentionItem): string {
  // Mentions also come back from stored messages, where `data` may be missing.
  const data: Record<string, unknown> = isRecord(mention.data) ? mention.data : {};
  const path = typeof data.path === 'string' ? data.path.trim() : '';
  if (mention.namespace === 'knowledgebase' && (path || data.subKind === 'path')) {
    return `/kb ${path || mention.title}`;
  }
  return `@${mention.title}`;
}
