import { StatsTally } from './StatsTally';
import type { TextCleaner } from './textCleaners';
import type { ConversationStats, StatsDates, StatsMessage } from './types';

type StatsConversation = StatsDates & { messages?: readonly StatsMessage[] };

/** Counts the active path only: a message's `responses` repeat what follows it in the list. */
export function calculateConversationStats(
  conversation: StatsConversation,
  { cleanToolOutputs }: { cleanToolOutputs?: TextCleaner } = {},
): ConversationStats {
  const tally = new StatsTally(cleanToolOutputs);
  let pendingInputTokens = 0;
  let branches = 0;

  for (const message of conversation.messages ?? []) {
    if (message.role === 'user') {
      pendingInputTokens = tally.addUserMessage(message);
    } else if (message.role === 'assistant') {
      const modelId = message.model?.id || message.modelId || 'unknown';
      const model = tally.model(modelId, message.model?.name || modelId);
      model.totalInputTokens += pendingInputTokens;
      tally.addAnswer(model, message);
    } else {
      continue;
    }
    branches += Math.max(0, (message.responses?.length ?? 0) - 1);
  }
  return tally.finish(conversation, branches);
}

export function calculateMobileConversationStats(
  conversation: StatsConversation,
  cleanToolOutputs?: TextCleaner,
): ConversationStats {
  return calculateConversationStats(conversation, { cleanToolOutputs });
}
