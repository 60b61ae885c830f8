import { isAnswerWithText } from '@/core/messages/messageText';
import type { ChatMessage } from '@/core/messages/types';

export type InterruptedTurnContext = { userMessageIndex: number; userMessage: ChatMessage };

type MaybeMessages = readonly ChatMessage[] | null | undefined;

function isInterruptedAnswerWithText(message: ChatMessage | undefined): message is ChatMessage {
  if (!message || !isAnswerWithText(message)) return false;
  return message.metadata?.interrupted_by_user === true || message.durableStreamingStatus === 'interrupted';
}

export function normalizeMessageTextForRetry(text: string | null | undefined): string {
  return (text ?? '').trim().replace(/\s+/g, ' ');
}

function interruptedQuestionIndex(messages: readonly ChatMessage[]): number {
  const holder = messages.findLastIndex(
    ({ role, responses }) => role === 'user' && responses?.some(isInterruptedAnswerWithText),
  );
  if (holder !== -1) return holder;
  const answer = messages.findLastIndex(isInterruptedAnswerWithText);
  return messages.findLastIndex(({ role }, index) => role === 'user' && index < answer);
}

/** The latest question whose answer was cut short. One that holds that answer as a branch comes first. */
export function findInterruptedTurnContext(messages: MaybeMessages): InterruptedTurnContext | undefined {
  const userMessageIndex = interruptedQuestionIndex(messages ?? []);
  const userMessage = messages?.[userMessageIndex];
  return userMessage && { userMessageIndex, userMessage };
}

/** Whether the user sends the question again whose answer they stopped. */
export function isRetryAfterUserCancel(
  messages: MaybeMessages,
  nextText: string | null | undefined,
  secondText?: string | null,
): boolean {
  const context = findInterruptedTurnContext(messages);
  const next = normalizeMessageTextForRetry(nextText);
  if (!context || !next) return false;
  return [context.userMessage.content, secondText].some((text) => normalizeMessageTextForRetry(text) === next);
}

/** Ends the list with the question asked again; the stopped answer lives on as its first branch. */
export function buildRetryAfterCancelMessages(
  messages: readonly ChatMessage[],
  { userMessageIndex }: Pick<InterruptedTurnContext, 'userMessageIndex'>,
  userFields: Partial<ChatMessage>,
): ChatMessage[] {
  const question = messages[userMessageIndex];
  if (!question) return [...messages];

  const stoppedAnswers = [messages[userMessageIndex + 1]].filter(isInterruptedAnswerWithText);
  const now = new Date().toISOString();
  const firstBranch = stoppedAnswers.length > 0 ? { totalBranches: 1, createdAt: now, lastBranchedAt: now } : undefined;
  const retried: ChatMessage = {
    ...question,
    ...userFields,
    role: 'user',
    responses: question.responses?.length ? question.responses : stoppedAnswers,
    assistantBranchMetadata: question.assistantBranchMetadata ?? firstBranch,
    activeAssistantBranchIndex: question.activeAssistantBranchIndex ?? 0,
    nodeId: question.nodeId ?? userFields.nodeId,
  };
  return [...messages.slice(0, userMessageIndex), retried];
}
