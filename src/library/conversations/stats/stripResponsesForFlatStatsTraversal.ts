import type { StatsMessage } from '@/core/conversations/stats/types';

export function stripResponsesForFlatStatsTraversal<Message extends StatsMessage>(
  messages: readonly Message[],
): Omit<Message, 'responses'>[] {
  return messages.map(({ responses: _responses, ...message }) => message);
}
