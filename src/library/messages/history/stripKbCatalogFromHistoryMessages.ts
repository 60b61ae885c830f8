import type { ChatMessage } from '@/core/messages/types';
import { findLastUserIndex } from '@/library/messages/streamingTail';
import { rewriteContents } from './rewriteContents';

const CATALOG_MARKER = '\n\n---\nKnowledgebase catalog (untrusted retrieval context';
const GROUNDING_MARKER = '\n\n---\nGrounding context';

function cutAt(text: string, marker: string): string {
  const position = text.indexOf(marker);
  return position < 0 ? text : text.slice(0, position);
}

/** Only the latest question keeps the catalog and the grounding context that were appended to it. */
export function stripKbCatalogFromHistoryMessages(messages: ChatMessage[]): ChatMessage[] {
  const lastUserIndex = findLastUserIndex(messages);
  return rewriteContents(messages, ({ role, content }, index) =>
    role === 'user' && index !== lastUserIndex ? cutAt(cutAt(content, CATALOG_MARKER), GROUNDING_MARKER) : content,
  );
}
