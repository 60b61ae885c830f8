import { deriveActivePathFromRawDialog } from '@/core/dialog/activePath';
import { storedBranchTotal } from '@/core/dialog/branchMetadata';
import { conversationFromRawDialog } from '@/core/dialog/flattenDialog';
import type { ActivePathEntry, BranchContext, ConversationBranchFields, RawDialog } from '@/core/dialog/types';
import { responsesOf } from '@/core/messages/messageTree';
import type { ChatMessage } from '@/core/messages/types';
import { finiteNumber } from '@/core/values/narrow';
import { isRealAssistantBranchPoint, isRealUserBranchPoint } from './branchPoints';

type BranchedConversation = ConversationBranchFields & { messages?: readonly ChatMessage[] };

/** An index that names no response falls back to the first one, as the screen does, so the server continues there. */
function shownIndex(message: ChatMessage, storedIndex: number | undefined): number {
  const index = finiteNumber(storedIndex) ?? 0;
  return responsesOf(message)[index] ? index : 0;
}

function toActivePathEntries(message: ChatMessage): ActivePathEntry[] {
  const { nodeId } = message;
  if (!nodeId) return [];
  if (isRealAssistantBranchPoint(message)) {
    return [{ nodeId, activeIndex: shownIndex(message, message.activeAssistantBranchIndex), branchType: 'assistant' }];
  }
  if (isRealUserBranchPoint(message)) {
    return [{ nodeId, activeIndex: shownIndex(message, message.activeUserBranchIndex), branchType: 'user' }];
  }
  return [];
}

function activeResponse(message: ChatMessage): ChatMessage | undefined {
  const storedIndex = message.role === 'user' ? message.activeAssistantBranchIndex : message.activeUserBranchIndex;
  return responsesOf(message)[shownIndex(message, storedIndex)];
}

export function extractActivePath(messages: readonly ChatMessage[]): ActivePathEntry[] {
  return messages.flatMap(toActivePathEntries);
}

/** Also follows the active responses below each message. Alternatives that aren't shown are not entered. */
export function extractActivePathDeep(messages: readonly ChatMessage[]): ActivePathEntry[] {
  const onPath = new Set<ChatMessage>();
  for (const shown of messages) {
    let message: ChatMessage | undefined = shown;
    while (message && !onPath.has(message)) {
      onPath.add(message);
      message = activeResponse(message);
    }
  }
  // The server sends a copy of a message at every level above it.
  const entriesByNodeId = new Map(extractActivePath([...onPath]).map((entry) => [entry.nodeId, entry]));
  return [...entriesByNodeId.values()];
}

export function hasRootLevelDialogBranches(conversation: ConversationBranchFields): boolean {
  return storedBranchTotal(conversation.dialogBranchMetadata) > 1;
}

export function resolveActivePathForMobileSend(
  conversation?: BranchedConversation | null,
): ActivePathEntry[] | undefined {
  const messages = conversation?.messages ?? [];
  const flatPath = extractActivePath(messages);
  const path = flatPath.length > 0 ? flatPath : extractActivePathDeep(messages);
  return path.length > 0 ? path : undefined;
}

export function resolveActiveDialogIndexForMobileSend(conversation: ConversationBranchFields): number | undefined {
  return finiteNumber(conversation.activeDialogIndex) ?? (hasRootLevelDialogBranches(conversation) ? 0 : undefined);
}

export function resolveBranchContextForSend(conversation?: BranchedConversation | null): BranchContext {
  if (!conversation) return {};
  const activePath = resolveActivePathForMobileSend(conversation);
  const activeDialogIndex = resolveActiveDialogIndexForMobileSend(conversation);
  return { ...(activePath && { activePath }), ...(activeDialogIndex !== undefined && { activeDialogIndex }) };
}

/** The stored document alone decides; the caller's conversation may be older. */
export function resolveBranchContextForSendFromRaw(
  raw: RawDialog,
  _conversation?: BranchedConversation | null,
): BranchContext {
  const context = resolveBranchContextForSend(conversationFromRawDialog(raw));
  if (context.activePath) return context;
  const activePath = deriveActivePathFromRawDialog(raw);
  return activePath ? { activePath, ...context } : context;
}
