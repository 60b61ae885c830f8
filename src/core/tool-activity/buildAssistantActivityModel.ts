import { isReasoningTrace, splitAssistantReasoning } from '@/core/assistant-text/reasoning';
import { sealAnswer, type SealedText } from '@/core/assistant-text/sealedText';
import { unseal } from '@/core/assistant-text/seals';
import { finiteNumber } from '@/core/values/narrow';

import { buildToolActivityHeaderSummary } from './activityKinds';
import { buildToolActivityTimeline, isRunningRow } from './activityTimeline';
import { buildActivityRows } from './buildActivityRows';
import { openToolBlockName } from './toolBlockState';
import { findToolUses, type ToolUse } from './toolUses';
import type { ActivityHeader, ActivityRow, AssistantActivityModel } from './types';

export type AssistantActivityInput = {
  /** The raw message text, reasoning included. */
  content?: string | null;
  isStreaming?: boolean;
  /** The message's "toolActivity" metadata as it came: a list of `ToolActivityRow`. */
  persistedToolActivity?: unknown;
  /** The message's "reasoningTrace" metadata as it came: a `ReasoningTrace`. */
  reasoningTrace?: unknown;
};

type AnswerTools = { uses: ToolUse[]; openToolName: string | null };

/** One shared record, so that the card of a plain answer isn't rendered again at each word. */
const EMPTY_MODEL: AssistantActivityModel = {
  isEmpty: true,
  rows: [],
  timeline: [],
  reasoning: null,
  isThinking: false,
  isBusy: false,
  header: { state: 'thought', count: 0, hint: '' },
};

function buildHeader(rows: ActivityRow[], isThinking: boolean, durationMs: number | undefined): ActivityHeader {
  const running = rows.find(isRunningRow);
  let state: ActivityHeader['state'] = 'thought';
  if (running) state = 'usingTools';
  else if (isThinking) state = 'thinking';
  else if (rows.length > 0) state = 'usedTools';
  return {
    state,
    count: rows.filter((row) => row.status === 'done').length || rows.length,
    durationMs,
    hint: buildToolActivityHeaderSummary(rows),
    runningKind: running?.kind,
  };
}

function chooseReasoning(stored: unknown, inline: string): AssistantActivityModel['reasoning'] {
  if (isReasoningTrace(stored)) return { text: stored.text, durationMs: finiteNumber(stored.durationMs) };
  return inline ? { text: inline } : null;
}

export function assembleActivityModel(
  input: AssistantActivityInput,
  seal: (answer: string, isGrowing: boolean) => SealedText,
  readTools: (answer: string) => AnswerTools,
): AssistantActivityModel {
  const isStreaming = input.isStreaming === true;
  const split = splitAssistantReasoning(seal(input.content ?? '', isStreaming));
  const { uses, openToolName } = readTools(split.answer);
  const rows = buildActivityRows(input.persistedToolActivity, uses, isStreaming ? openToolName : null);
  const reasoning = chooseReasoning(input.reasoningTrace, unseal(split.reasoning));
  const isThinking = isStreaming && split.isReasoningStreaming;
  if (rows.length === 0 && !reasoning && !isThinking) return EMPTY_MODEL;

  return {
    isEmpty: false,
    rows,
    timeline: buildToolActivityTimeline({ toolRows: rows, reasoningTrace: reasoning, isThinking }),
    reasoning,
    isThinking,
    isBusy: isThinking || rows.some(isRunningRow),
    header: buildHeader(rows, isThinking, reasoning?.durationMs),
  };
}

/** What the model did for an answer and is doing now. For an answer that grows, use `createActivityReader`. */
export function buildAssistantActivityModel(input: AssistantActivityInput): AssistantActivityModel {
  return assembleActivityModel(input, sealAnswer, (answer) => ({
    uses: findToolUses(answer),
    openToolName: openToolBlockName(answer),
  }));
}
