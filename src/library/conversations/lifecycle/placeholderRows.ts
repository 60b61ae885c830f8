import { isDraftConversation } from '@/core/conversations/lifecycle/persistence';
import { isPlaceholderNewConversationTitle } from '@/core/conversations/titles/placeholderTitles';
import type { Conversation } from '@/core/conversations/types';
import { messageHasText } from '@/core/messages/messageText';
import type { MessageRole } from '@/core/messages/types';
import { parseTime } from '@/core/time/parseTime';
import { DAY_MS } from '@/core/time/units';
import { hasTrackedLlmLifecycle, isGrokHeavyBackedConversation } from './conversationKinds';

export const BROKEN_NEW_CONVERSATION_GRACE_MS = DAY_MS;

function hasTextFrom(role: MessageRole, { messages = [] }: Partial<Conversation>): boolean {
  return messages.some((message) => message.role === role && messageHasText(message));
}

function isPlaceholderRow(conversation: Partial<Conversation>): boolean {
  return !isDraftConversation(conversation) && isPlaceholderNewConversationTitle(conversation.title);
}

/** An empty row with a placeholder's title, which no save has confirmed. */
export function isStale404ConversationStub({ saved, title, messages }: Partial<Conversation>): boolean {
  return saved !== true && isPlaceholderNewConversationTitle(title) && !messages?.length;
}

/** Not an empty new chat, although its title still says so. */
export function isContentBackedPlaceholderConversation({ title, metadata }: Partial<Conversation>): boolean {
  return (
    isPlaceholderNewConversationTitle(title) &&
    (isGrokHeavyBackedConversation(metadata) || hasTrackedLlmLifecycle(metadata))
  );
}

/** Stricter than the list's test: the messages must have been read, and a parked draft isn't empty. */
export function isVerifiedEmptyNewConversation(conversation: Partial<Conversation>): boolean {
  return isPlaceholderRow(conversation) && conversation.messagesLoaded === true && !conversation.messages?.length;
}

/** A row stays hidden while its messages are unknown, or while a finished exchange waits for its title. */
export function shouldHidePlaceholderForTitleRecovery(conversation: Partial<Conversation>): boolean {
  if (!isPlaceholderRow(conversation)) return false;
  if (conversation.messagesLoaded !== true) return true;
  if (isContentBackedPlaceholderConversation(conversation)) return false;
  return hasTextFrom('user', conversation) && hasTextFrom('assistant', conversation);
}

export function isVisibleSidebarPlaceholderRow(conversation: Partial<Conversation>): boolean {
  return isPlaceholderRow(conversation) && !shouldHidePlaceholderForTitleRecovery(conversation);
}

/** Of several rows that all read "New Conversation", only the newest stays. */
export function dedupeVisibleSidebarPlaceholderRows<Row extends Partial<Conversation>>(conversations: Row[]): Row[] {
  const placeholders = conversations.filter(isVisibleSidebarPlaceholderRow);
  if (placeholders.length <= 1) return conversations;

  const createdAt = (row: Row) => parseTime(row.creation_timestamp) ?? 0;
  const newest = placeholders.reduce((best, row) => (createdAt(row) > createdAt(best) ? row : best));
  return conversations.filter((row) => row === newest || !isVisibleSidebarPlaceholderRow(row));
}

/** A conversation that a day later still has neither a title nor an answer to its last question. */
export function isBrokenNewConversation(
  conversation: Partial<Conversation>,
  { localizedNewTitle }: { localizedNewTitle?: string } = {},
): boolean {
  if (isDraftConversation(conversation) || hasTrackedLlmLifecycle(conversation.metadata)) return false;

  const { title = '', messages = [] } = conversation;
  const hasLocalizedTitle = Boolean(localizedNewTitle) && title.trim() === localizedNewTitle?.trim();
  if (!isPlaceholderNewConversationTitle(title) && !hasLocalizedTitle) return false;

  const modifiedAt = parseTime(conversation.last_modified_timestamp);
  if (modifiedAt === undefined || Date.now() - modifiedAt < BROKEN_NEW_CONVERSATION_GRACE_MS) return false;
  if (!messages.some(({ role }) => role === 'user')) return false;
  return !hasTextFrom('assistant', conversation) || messages.at(-1)?.role === 'user';
}
