import { assignMessageInfoFields } from '@/core/messages/messageInfoFields';
import type { ChatMessage, MessageFileEntry, MessageMetadata } from '@/core/messages/types';
import { asText, isRecord, nonBlankText, trimmedText } from '@/core/values/narrow';
import { normalizeBranchMetadata } from './branchMetadata';
import { nodeList } from './dialogTree';
import type { DialogNode } from './types';

const DURABLE_STATUSES = new Set<unknown>(['idle', 'streaming', 'completed', 'interrupted', 'error']);

/** A user node may hold versions of itself as its children; then the active version is shown. */
export function resolveUserDisplayText(node: DialogNode): string {
  const ownText = asText(node.text) ?? '';
  const versions = nodeList(node.response);
  if (!node.userBranchMetadata || versions[0]?.type !== 'user') return ownText;
  return nonBlankText(versions[Math.min(node.activeUserBranchIndex ?? 0, versions.length - 1)]?.text) ?? ownText;
}

/** The node's metadata with the answering model, which the server stores in several places, merged in. */
function readAnswerMetadata(node: DialogNode): MessageMetadata | undefined {
  const metadata: MessageMetadata = isRecord(node.metadata) ? { ...node.metadata } : {};
  const modelId = trimmedText(node.modelId) ?? (metadata.modelId || trimmedText(node.model?.id));
  const modelName = trimmedText(node.model?.name) ?? trimmedText(node.modelSettings?.name);
  if (modelId) metadata.modelId = modelId;
  if (modelName) metadata.modelName = modelName;
  return Object.keys(metadata).length > 0 ? metadata : undefined;
}

function readUserMetadata(node: DialogNode): MessageMetadata | undefined {
  return isRecord(node.metadata) ? { ...node.metadata } : undefined;
}

/** The message of one node, whose children are flattened already. */
export function nodeToMessage(node: DialogNode, responses: ChatMessage[]): ChatMessage {
  const isUser = node.type === 'user';
  const message: ChatMessage = isUser
    ? { role: 'user', content: resolveUserDisplayText(node) }
    : { role: 'assistant', content: asText(node.text) ?? '' };
  const metadata = isUser ? readUserMetadata(node) : readAnswerMetadata(node);
  const userBranchMetadata = normalizeBranchMetadata(node.userBranchMetadata);
  const assistantBranchMetadata = normalizeBranchMetadata(node.assistantBranchMetadata);

  if (typeof node.nodeId === 'string') message.nodeId = node.nodeId;
  if (typeof node.parentNodeId === 'string') message.parentNodeId = node.parentNodeId;
  if (metadata) message.metadata = metadata;
  if (!isUser && trimmedText(node.partialText) && !message.content.trim()) message.partialText = node.partialText;
  if (DURABLE_STATUSES.has(node.durableStreamingStatus)) message.durableStreamingStatus = node.durableStreamingStatus;
  if (node.activeUserBranchIndex !== undefined) message.activeUserBranchIndex = node.activeUserBranchIndex;
  if (node.activeAssistantBranchIndex !== undefined) {
    message.activeAssistantBranchIndex = node.activeAssistantBranchIndex;
  }
  if (userBranchMetadata) message.userBranchMetadata = userBranchMetadata;
  if (assistantBranchMetadata) message.assistantBranchMetadata = assistantBranchMetadata;
  if (isRecord(node.userBranchInfo)) message.userBranchInfo = node.userBranchInfo;
  if (Array.isArray(node.files)) message.files = node.files as MessageFileEntry[];
  if (responses.length > 0) message.responses = responses;
  return assignMessageInfoFields(message, node);
}
