import type { UnknownRecord } from '@/core/values/narrow';
import { executedToolKey, extractMediaToolCalls, hasIncompleteInternalToolTag } from './mediaToolCalls';
import {
  applyToolResultToContent,
  buildMediaErrorMessage,
  buildPlaceholderMarker,
  buildToolDisabledMessage,
  formatToolExecuteResult,
} from './mediaToolTexts';

type Options = {
  conversationId: string;
  messageIdentifier: string;
  content: string | undefined;
  enabledToolIds: readonly string[];
  alreadyExecutedKeys?: readonly string[];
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

/** Carries out the media calls of one answer, one after another. */
export async function processMediaToolCalls(options: Options): Promise<MediaToolRunResult> {
  const { conversationId, messageIdentifier, content: original = '', executor } = options;
  const calls = hasIncompleteInternalToolTag(original) ? [] : extractMediaToolCalls(original);
  const enabled = new Set(options.enabledToolIds.map((id) => id.toLowerCase()));
  const executedToolKeys: string[] = [];
  let content = original;

  function apply(placeholder: string, replacement: string): void {
    content = applyToolResultToContent(content, placeholder, replacement);
    options.onContentUpdate?.(content);
  }

  for (const call of calls) {
    const { toolName, payload } = call;
    const key = executedToolKey(conversationId, messageIdentifier, call);
    if (options.alreadyExecutedKeys?.includes(key)) {
      apply('', '');
      continue;
    }
    executedToolKeys.push(key);
    if (!enabled.has(toolName)) {
      apply('', buildToolDisabledMessage(toolName));
      continue;
    }
    const placeholder = buildPlaceholderMarker(toolName);
    apply('', placeholder);
    const outcome = await executor(toolName, payload, key).then(
      (result) => formatToolExecuteResult(toolName, result),
      () => buildMediaErrorMessage(toolName),
    );
    apply(placeholder, outcome);
  }
  return { content, executedToolKeys, changed: content !== original || executedToolKeys.length > 0 };
}
