import { collectMessagesDeep, responsesOf } from '@/core/messages/messageTree';
import type { ChatMessage } from '@/core/messages/types';
import { isNonEmptyList, trimmedText } from '@/core/values/narrow';

const MEDIA_FIELDS = ['generatedSpeech', 'generatedImages', 'generatedFiles'] as const;

/** Gives each message, at any depth, the generated media of the source's message with the same node id. */
export function mergeGeneratedMediaRefsIntoMessages(
  target: readonly ChatMessage[],
  source: readonly ChatMessage[],
): ChatMessage[] {
  const sourceByNodeId = new Map(collectMessagesDeep(source).map((message) => [trimmedText(message.nodeId), message]));
  sourceByNodeId.delete(undefined);

  const copies = new Map<ChatMessage, ChatMessage>();
  for (const message of collectMessagesDeep(target)) {
    const match = sourceByNodeId.get(trimmedText(message.nodeId));
    const media = MEDIA_FIELDS.flatMap((field) => (isNonEmptyList(match?.[field]) ? [[field, match[field]]] : []));
    if (media.length > 0 || isNonEmptyList(message.responses)) {
      copies.set(message, { ...message, ...Object.fromEntries(media) });
    }
  }

  // Linking the copies afterwards needs no recursion, and keeps shared subtrees shared.
  const copyOf = (message: ChatMessage) => copies.get(message) ?? message;
  for (const copy of copies.values()) {
    if (isNonEmptyList(copy.responses)) copy.responses = responsesOf(copy).map(copyOf);
  }
  return target.map(copyOf);
}

function ownFieldsAsJson(message: ChatMessage): string {
  return JSON.stringify({ ...message, responses: message.responses?.length });
}

/** True when the lists would differ as JSON. Writing them out whole would repeat each subtree at every level. */
export function messagesHaveGeneratedMediaRefChanges(
  before: readonly ChatMessage[],
  after: readonly ChatMessage[],
): boolean {
  const comparedWith = new Map<ChatMessage, ChatMessage>();
  const waiting = [{ before, after }];
  for (let lists = waiting.pop(); lists; lists = waiting.pop()) {
    if (lists.before.length !== lists.after.length) return true;
    for (const [index, earlier] of lists.before.entries()) {
      const later = lists.after[index];
      if (!later || earlier === later || comparedWith.get(earlier) === later) continue;
      if (ownFieldsAsJson(earlier) !== ownFieldsAsJson(later)) return true;
      comparedWith.set(earlier, later);
      waiting.push({ before: responsesOf(earlier), after: responsesOf(later) });
    }
  }
  return false;
}
