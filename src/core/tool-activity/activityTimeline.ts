import type { ActivityRow, TimelineEntry } from './types';

type SortableRow = { status: string; startedAt?: number; sourceIndex?: number };
type Place = { isRunning: boolean; key: number };

/** Later than any clock time: what is going on now ends the timeline, running thoughts after a running tool. */
export const RUNNING_TOOL_START = Number.MAX_SAFE_INTEGER - 2;
const RUNNING_THINKING_KEY = Number.MAX_SAFE_INTEGER - 1;

export function isRunningRow(row: { status: string }): boolean {
  return row.status === 'running';
}

function placeOf(row: SortableRow): Place {
  return { isRunning: isRunningRow(row), key: row.startedAt ?? row.sourceIndex ?? 0 };
}

function comparePlaces(a: Place, b: Place): number {
  return Number(a.isRunning) - Number(b.isRunning) || a.key - b.key;
}

/** Finished rows before running ones, then by start time; a row without one is placed by its `sourceIndex`. */
export function sortToolActivityRows<Row extends SortableRow>(rows: readonly Row[]): (Row & { sourceIndex: number })[] {
  return rows
    .map((row, index) => ({ ...row, sourceIndex: row.sourceIndex ?? index }))
    .sort((a, b) => comparePlaces(placeOf(a), placeOf(b)) || a.sourceIndex - b.sourceIndex);
}

/** Reasoning without a start time goes behind the tools, or before them while one still runs. */
function inferThinkingStart(tools: readonly Place[]): number {
  if (tools.length === 0) return 0;
  const keys = tools.map((tool) => tool.key);
  if (tools.some((tool) => tool.isRunning)) return keys.reduce((a, b) => Math.min(a, b)) - 1;
  return keys.reduce((a, b) => Math.max(a, b)) + 1;
}

export function buildToolActivityTimeline({
  toolRows,
  reasoningTrace,
  isThinking = false,
  activeProgressLabel,
}: {
  toolRows: readonly ActivityRow[];
  reasoningTrace?: { text?: string; startedAt?: number } | null;
  isThinking?: boolean;
  activeProgressLabel?: string | null;
}): TimelineEntry[] {
  const placed: (Place & { entry: TimelineEntry })[] = sortToolActivityRows(toolRows).map((row) => ({
    ...placeOf(row),
    entry: { type: 'tool', row },
  }));

  if (isThinking || reasoningTrace?.text) {
    const isRunning = !reasoningTrace?.text;
    const startedAt = reasoningTrace?.startedAt ?? inferThinkingStart(placed);
    const key = isRunning ? RUNNING_THINKING_KEY : startedAt;
    placed.push({ isRunning, key, entry: { type: 'thinking', id: 'reasoning', startedAt, isRunning } });
  }

  const timeline = placed.sort(comparePlaces).map(({ entry }) => entry);
  const label = activeProgressLabel?.trim();
  return label ? [...timeline, { type: 'progress', id: 'active-progress', label }] : timeline;
}
