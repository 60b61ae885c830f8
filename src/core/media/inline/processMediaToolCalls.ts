import { hasIncompleteInternalToolTag, withoutRequests } from '@/core/assistant-text/mediaRequests';
import { readPieces } from '@/core/assistant-text/pieces';
import type { UnknownRecord } from '@/core/values/narrow';
import { executedToolKey, extractMediaToolCalls, type MediaToolCall } from './mediaToolCalls';
import {
  applyToolResultToContent,
  buildMediaErrorMessage,
  buildPlaceholderMarker,
  buildTooManyCallsMessage,
  buildToolDisabledMessage,
  formatToolExecuteResult,
} from './mediaToolTexts';

type Options = {
  conversationId: string;
  messageIdentifier: string;
  content: string | undefined;
  enabledToolIds: readonly string[];
  alreadyExecutedKeys?: readonly string[];
  /** Of the calls that an earlier pass has started, and whose results aren't stored yet. */
  startedKeys?: readonly string[];
  /** `key` is the one under which the call is stored as executed. */
  executor: (toolName: string, payload: UnknownRecord, key: string) => Promise<unknown>;
  /** Receives every intermediate text; the first one before any wait. */
  onContentUpdate?: (content: string) => void;
};

export type MediaToolRunResult = {
  content: string;
  /** Of the calls handled in this pass, failed and disabled ones included. */
  executedToolKeys: string[];
  changed: boolean;
};

/** Each call costs money, and a page that the model has read can make it write many. */
const MAX_STARTED_CALLS = 10;

/** Carries out the media calls of one answer, one after another. */
export async function processMediaToolCalls(options: Options): Promise<MediaToolRunResult> {
  const { conversationId, messageIdentifier, executor } = options;
  const original = options.content ?? '';
  const pieces = readPieces(original);
  const calls = hasIncompleteInternalToolTag(original) ? [] : extractMediaToolCalls(pieces);
  const enabled = new Set(options.enabledToolIds.map((id) => id.toLowerCase()));
  const keyOf = (call: MediaToolCall) => executedToolKey(conversationId, messageIdentifier, call);
  const knownKeys = new Set([...(options.alreadyExecutedKeys ?? []), ...(options.startedKeys ?? [])]);
  let startedCount = calls.filter((call) => knownKeys.has(keyOf(call))).length;
  const executedToolKeys: string[] = [];
  let content = calls.length > 0 ? pieces.map(withoutRequests).join('') : original;

  function apply(placeholder: string, replacement: string): void {
    content = applyToolResultToContent(content, placeholder, replacement);
    options.onContentUpdate?.(content);
  }

  for (const call of calls) {
    const { toolName, payload } = call;
    const key = keyOf(call);
    if (options.alreadyExecutedKeys?.includes(key)) {
      apply('', '');
      continue;
    }
    executedToolKeys.push(key);
    if (!enabled.has(toolName)) {
      apply('', buildToolDisabledMessage(toolName));
      continue;
    }
    if (!knownKeys.has(key) && startedCount++ >= MAX_STARTED_CALLS) {
      apply('', buildTooManyCallsMessage(MAX_STARTED_CALLS));
      continue;
    }
    const placeholder = buildPlaceholderMarker(toolName);
    apply('', placeholder);
    const outcome = await executor(toolName, payload, key).then(
      (result) => formatToolExecuteResult(toolName, result),
      (failure: unknown) => buildMediaErrorMessage(toolName, failure),
    );
    apply(placeholder, outcome);
  }
  return { content, executedToolKeys, changed: content !== original || executedToolKeys.length > 0 };
}
