import { getMessageIdentity } from '@/core/messages/messageIdentity';
import type { ChatMessage } from '@/core/messages/types';
import { asText } from '@/core/values/narrow';
import { backendHasEquivalentUserMessage, isStaleOptimisticUserDuplicate } from '@/library/messages/messageDuplicates';
import { buildMessageIdentitySet } from '@/library/messages/messageIdentity';
import { insertMissingUiUserMessages } from '@/library/messages/streamingTail';

type Options = { normalizeContent?: (text: string) => string };

function asTyped(message: ChatMessage, { normalizeContent }: Options): ChatMessage {
  const typed = asText(message.originalContent) ?? asText(message.content);
  if (typed === undefined) return { ...message };
  const content = normalizeContent ? normalizeContent(typed) : typed;
  return { ...message, content, originalContent: message.originalContent ?? content };
}

/** Adds the user messages that the server has and the shown list lacks. */
export function mergeMissingUserMessages(
  shown: ChatMessage[],
  serverMessages: readonly ChatMessage[],
  options: Options = {},
): ChatMessage[] {
  const identities = buildMessageIdentitySet(shown);
  const missing = serverMessages
    .filter((message) => message.role === 'user')
    .map((message) => asTyped(message, options))
    .filter((candidate) => {
      const identity = getMessageIdentity(candidate);
      if (identities.has(identity)) return false;
      if (isStaleOptimisticUserDuplicate(candidate, shown) || backendHasEquivalentUserMessage(candidate, shown)) {
        return false;
      }
      identities.add(identity);
      return true;
    });
  return insertMissingUiUserMessages(shown, missing);
}
