import { StatsTally } from '@/core/conversations/stats/StatsTally';
import type { TextCleaner } from '@/core/conversations/stats/textCleaners';
import type { ConversationStats, StatsDates, StatsMessage } from '@/core/conversations/stats/types';

type ThreadMessage = Omit<StatsMessage, 'content' | 'fileContents'>;

export type StatsMultiDialog = StatsDates & {
  modelConversations?: readonly { modelId: string; modelName: string; messages?: readonly ThreadMessage[] }[];
  /** The composer is the model that merges the threads' answers into one. */
  composerConfig?: { enabled?: boolean; modelId?: string; modelName?: string };
  metadata?: { composerConversation?: { messages?: readonly ThreadMessage[] } };
};

type MultiDialogStatsAdapters = {
  loadMultiDialog?: (id: string) => Promise<StatsMultiDialog | null | undefined>;
  cleanToolOutputs?: TextCleaner;
};

/** What the composer is asked is made by the server, so it is input but no user message. */
function addComposerThread(tally: StatsTally, { composerConfig, metadata }: StatsMultiDialog): void {
  const messages = metadata?.composerConversation?.messages;
  if (!composerConfig?.enabled || !messages?.length) return;

  const composer = tally.model(composerConfig.modelId || 'composer', composerConfig.modelName || 'Composer');
  for (const message of messages) {
    if (message.role === 'user') composer.totalInputTokens += tally.estimateTokens(message.text);
    if (message.role === 'assistant') tally.addAnswer(composer, message);
  }
}

export async function calculateMultiDialogStats(
  id: string,
  { loadMultiDialog, cleanToolOutputs }: MultiDialogStatsAdapters = {},
): Promise<ConversationStats> {
  if (!loadMultiDialog) throw new Error('loadMultiDialog adapter is required for calculateMultiDialogStats');
  const dialog = await loadMultiDialog(id);
  if (!dialog) throw new Error(`Multi-dialog not found: ${id}`);

  const tally = new StatsTally(cleanToolOutputs);
  for (const thread of dialog.modelConversations ?? []) {
    const model = tally.model(thread.modelId, thread.modelName);
    for (const message of thread.messages ?? []) {
      // A thread's files count by their stored tokens; their `fileContents` would count them a second time.
      const { role, text, files, plugins } = message;
      if (role === 'user') model.totalInputTokens += tally.addUserMessage({ role, text, files, plugins });
      if (role === 'assistant') tally.addAnswer(model, message);
    }
  }
  addComposerThread(tally, dialog);
  return tally.finish(dialog, 0);
}
