import type { Piece } from '@/core/assistant-text/pieces';
import { endsInThought, isReasoningTrace, joinThoughts } from '@/core/assistant-text/reasoning';
import { finiteNumber } from '@/core/values/narrow';
import { buildToolActivityHeaderSummary } from './activityKinds';
import { buildToolActivityTimeline, isRunningRow } from './activityTimeline';
import { buildActivityRows } from './buildActivityRows';
import { findToolUses, openToolBlockName } from './toolUses';
import type { ActivityHeader, ActivityRow, AssistantActivityModel } from './types';

export type AssistantActivityInput = {
  pieces: readonly Piece[];
  isStreaming?: boolean;
  /** The message's "toolActivity" metadata as it came: a list of `ToolActivityRow`. */
  persistedToolActivity?: unknown;
  /** The message's "reasoningTrace" metadata as it came: a `ReasoningTrace`. */
  reasoningTrace?: unknown;
};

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

/** What the model did for an answer and is doing now. */
export function buildAssistantActivityModel(input: AssistantActivityInput): AssistantActivityModel {
  const { pieces, isStreaming = false, persistedToolActivity, reasoningTrace } = input;
  const runningTool = isStreaming ? openToolBlockName(pieces) : null;
  const rows = buildActivityRows(persistedToolActivity, findToolUses(pieces), runningTool);
  const reasoning = chooseReasoning(reasoningTrace, joinThoughts(pieces));
  const isThinking = isStreaming && endsInThought(pieces);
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
