import type { ActivePathEntry, RegenerateOperation, RegenerateStreamTarget } from '@/core/dialog/types';
import type { ChatMessage } from '@/core/messages/types';
import { finiteNumber, trimmedText } from '@/core/values/narrow';
import { isSameAnswer } from './branchPoints';

export function resolveParentUserForAssistantRegenerate(
  messages: readonly ChatMessage[],
  answer: ChatMessage,
): ChatMessage | null {
  const matches = (message: ChatMessage) => isSameAnswer(message, answer);
  const candidates = [messages[messages.findIndex(matches) - 1], messages[messages.findLastIndex(matches) - 1]];
  return candidates.find((candidate) => candidate?.role === 'user') ?? null;
}

export function buildRegenerateOperation(args: {
  /** The question that is answered again. */
  userMessage: ChatMessage;
  assistantMessage: ChatMessage;
  activePath?: ActivePathEntry[];
  targetMessageIndex?: number;
}): RegenerateOperation | null {
  const { userMessage, assistantMessage, activePath = [], targetMessageIndex } = args;
  const parentNodeId = trimmedText(userMessage.nodeId);
  if (!parentNodeId) return null;
  const targetNodeId = trimmedText(assistantMessage.nodeId);
  const totalAssistantBranches = userMessage.assistantBranchMetadata?.totalBranches;
  return {
    type: 'regenerate',
    ...(targetMessageIndex !== undefined && { targetMessageIndex }),
    branchingContext: {
      type: 'assistant_branch',
      parentNodeId,
      ...(targetNodeId !== undefined && { targetNodeId }),
      activeAssistantBranchIndex: finiteNumber(userMessage.activeAssistantBranchIndex) ?? 0,
      ...(totalAssistantBranches !== undefined && { totalAssistantBranches }),
      ...(activePath.length > 0 && { activePath }),
    },
  };
}

export function replaceAssistantWithRegeneratePlaceholder(
  messages: ChatMessage[],
  answer: ChatMessage,
  chosenModelId?: string,
): { messages: ChatMessage[]; targetIndex: number } {
  const targetIndex = messages.findIndex((message) => isSameAnswer(message, answer));
  if (targetIndex < 0) return { messages, targetIndex };
  const modelId = chosenModelId || trimmedText(answer.metadata?.modelId);
  const placeholder: ChatMessage = {
    role: 'assistant',
    content: '',
    nodeId: answer.nodeId,
    metadata: {
      id: `regenerating-${answer.nodeId || targetIndex}`,
      regenerating: true,
      ...(modelId !== undefined && { modelId }),
    },
  };
  return { messages: messages.map((message, index) => (index === targetIndex ? placeholder : message)), targetIndex };
}

/** Finds the answer that receives the streamed text, also after a refresh has moved or replaced its placeholder. */
export function resolveRegenerateStreamTargetIndex(
  messages: readonly ChatMessage[],
  target?: RegenerateStreamTarget | null,
): number {
  if (!target) return -1;
  const nodeId = trimmedText(target.nodeId);
  const testsByTrust: ((message: ChatMessage, index: number) => boolean)[] = [
    (message) => message.metadata?.regenerating === true,
    (message) => !!nodeId && message.nodeId === nodeId,
    (message) => !!target.metadataId && message.metadata?.id === target.metadataId,
    (_message, index) => index === target.targetIndex,
  ];
  for (const isTarget of testsByTrust) {
    const found = messages.findIndex((message, index) => message.role === 'assistant' && isTarget(message, index));
    if (found >= 0) return found;
  }
  return -1;
}
