/*
 * The server stores an answer as the model wrote it; the app carries out its media calls. Each call starts a run and
 * becomes a marker in the text, which is then stored in place of the model's. That save waits for every turn of the
 * conversation, so reads may bring the old text for long: the entry keeps the edit and lays it over them.
 */
import { executeMediaTool } from '@/api/services/mediaTools';
import { perSession, requireSession, sessionSignal } from '@/api/session/sessionSignal';
import { persistEditedAssistantNode } from '@/api/storage/persistEditedAssistantNode';
import { displayedToolIds } from '@/chat/send/mediaTools';
import { dropEntryIfIdle, entryOf, updateEntry } from '@/chat/state/chatEntries';
import { cacheConversation, cachedConversation, markConversationStale } from '@/chat/state/conversationCache';
import { withEditedAnswers } from '@/core/inline-media/editedAnswers';
import { hasInternalToolTag, readExecutedInternalTools } from '@/core/inline-media/mediaToolCalls';
import { processMediaToolCalls } from '@/core/inline-media/processMediaToolCalls';
import type { ChatMessage } from '@/core/messages/types';
import { logWarning } from '@/platform/log';

type Answer = { conversationId: string; message: ChatMessage; index: number; messageIdentifier: string };

/** Outlives the entries: after a failed save, storage still holds calls that have had their runs. */
const handledAnswers = perSession(() => new Set<string>());

function showText({ conversationId, message, index, messageIdentifier }: Answer, content: string): void {
  const edits = entryOf(conversationId)?.editedAnswers;
  const versions = [...(edits?.[messageIdentifier]?.versions ?? [message.content]), content];
  updateEntry(conversationId, {
    editedAnswers: { ...edits, [messageIdentifier]: { nodeId: message.nodeId, index, versions } },
  });
}

function cacheEdits(conversationId: string): void {
  const record = cachedConversation(conversationId);
  if (!record) return;
  const messages = withEditedAnswers(record.messages, entryOf(conversationId)?.editedAnswers);
  cacheConversation(conversationId, { ...record, messages });
}

async function runAndSave(answer: Answer, sessionEnded: AbortSignal): Promise<void> {
  const { conversationId, message, messageIdentifier } = answer;
  const { content, executedToolKeys, changed } = await processMediaToolCalls({
    conversationId,
    messageIdentifier,
    content: message.content,
    enabledToolIds: displayedToolIds(conversationId),
    alreadyExecutedKeys: readExecutedInternalTools(message.metadata),
    async executor(toolName, payload) {
      requireSession(sessionEnded);
      return executeMediaTool({ toolName, payload, origin: { conversationId, messageNodeId: message.nodeId } });
    },
    onContentUpdate: (text) => !sessionEnded.aborted && showText(answer, text),
  });
  if (!changed || !message.nodeId || sessionEnded.aborted) return;

  cacheEdits(conversationId);
  await persistEditedAssistantNode(conversationId, message.nodeId, content, executedToolKeys);
  if (sessionEnded.aborted) return;
  // A later turn's check may have cached the old text again.
  cacheEdits(conversationId);
  markConversationStale(conversationId);
}

function countWork(conversationId: string, change: number): void {
  updateEntry(conversationId, { mediaWorkCount: (entryOf(conversationId)?.mediaWorkCount ?? 0) + change });
}

/** Runs the media calls of the last answer in `messages`. Don't await it inside a turn: its save waits for that turn. */
export async function maybeExecuteInlineMediaTools(
  conversationId: string,
  { messages }: { messages: readonly ChatMessage[] },
): Promise<void> {
  const index = messages.findLastIndex(({ role }) => role === 'assistant');
  const message = messages[index];
  if (!message || !hasInternalToolTag(message.content) || message.metadata?.interrupted_by_user) return;
  const messageIdentifier = message.nodeId || `idx_${messages.length - 1}`;
  const key = `${conversationId}:${messageIdentifier}`;
  if (handledAnswers().has(key)) return;
  handledAnswers().add(key);

  const sessionEnded = sessionSignal();
  countWork(conversationId, 1);
  await runAndSave({ conversationId, message, index, messageIdentifier }, sessionEnded).catch((error: unknown) =>
    logWarning('inlineMedia', 'failed to persist in-place edit', error),
  );
  if (sessionEnded.aborted) return;
  countWork(conversationId, -1);
  dropEntryIfIdle(conversationId);
}
