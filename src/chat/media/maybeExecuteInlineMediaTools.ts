/*
 * The server stores an answer as the model wrote it; the app carries out its media calls. Each call starts a run and
 * becomes a marker in the text, which is then stored in place of the model's. That save waits for every turn of the
 * conversation, so reads may bring the old text for long: the entry keeps the edit and lays it over them.
 */
import { executeMediaTool } from '@/api/services/mediaTools';
import { requireSession, sessionSignal } from '@/api/session/sessionSignal';
import { persistEditedAssistantNode } from '@/api/storage/persistEditedAssistantNode';
import { displayedToolIds } from '@/chat/choices/mediaTools';
import { entryOf, updateEntry } from '@/chat/state/chatEntries';
import { cacheConversation, cachedConversation, markConversationStale } from '@/chat/state/conversationCache';
import { withEditedAnswers } from '@/core/media/inline/editedAnswers';
import { hasInternalToolTag, readExecutedInternalTools } from '@/core/media/inline/mediaToolCalls';
import { processMediaToolCalls } from '@/core/media/inline/processMediaToolCalls';
import type { ChatMessage } from '@/core/messages/types';
import { LostResponseError } from '@/core/portal/LostResponseError';
import { logWarning } from '@/platform/log';
import { wait } from '@/platform/wait';

type Answer = { conversationId: string; message: ChatMessage; index: number; messageIdentifier: string };

/** The calls that were started before, each with its outcome once that is known. */
export type StartedCalls = Record<string, { result?: unknown; hasFailed?: boolean }>;

/** A closing page ends its requests first. Without this pause, the next call would count as started and never run. */
const CLOSING_MS = 1000;

type Ledger = { calls: StartedCalls; noteCall: (key: string, call: StartedCalls[string]) => Promise<void> };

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

async function runAndSave(answer: Answer, ledger: Ledger, sessionEnded: AbortSignal): Promise<void> {
  const { conversationId, message, messageIdentifier } = answer;
  const { content, executedToolKeys, changed } = await processMediaToolCalls({
    conversationId,
    messageIdentifier,
    content: message.content,
    enabledToolIds: displayedToolIds(conversationId),
    alreadyExecutedKeys: readExecutedInternalTools(message.metadata),
    startedKeys: Object.keys(ledger.calls),
    async executor(toolName, payload, key) {
      const started = ledger.calls[key];
      if (started?.result) return started.result;
      if (started?.hasFailed) throw new Error('The portal has refused this call');
      if (started) throw new LostResponseError('The app was closed during this call');
      requireSession(sessionEnded);
      await ledger.noteCall(key, {});
      requireSession(sessionEnded);
      const origin = { conversationId, messageNodeId: message.nodeId };
      try {
        const result = await executeMediaTool({ toolName, payload, origin });
        await ledger.noteCall(key, { result });
        return result;
      } catch (failure) {
        if (failure instanceof LostResponseError) await wait(CLOSING_MS, sessionEnded);
        else await ledger.noteCall(key, { hasFailed: true });
        throw failure;
      }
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

export function mayHoldMediaCalls({ content, metadata }: ChatMessage): boolean {
  return hasInternalToolTag(content) && !metadata?.interrupted_by_user;
}

/**
 * Runs the media calls of the last answer in `messages`, and returns whether storage holds their results. Don't await
 * it inside a turn: its save waits for that turn.
 */
export async function maybeExecuteInlineMediaTools(
  conversationId: string,
  { messages, ...ledger }: { messages: readonly ChatMessage[] } & Ledger,
): Promise<boolean> {
  const index = messages.findLastIndex(({ role }) => role === 'assistant');
  const message = messages[index];
  if (!message || !mayHoldMediaCalls(message)) return true;
  const messageIdentifier = message.nodeId || `idx_${messages.length - 1}`;

  const sessionEnded = sessionSignal();
  const answer = { conversationId, message, index, messageIdentifier };
  const isStored = await runAndSave(answer, ledger, sessionEnded).then(
    () => true,
    (error: unknown) => {
      logWarning('inlineMedia', 'failed to persist in-place edit', error);
      return false;
    },
  );
  return isStored && !sessionEnded.aborted;
}
