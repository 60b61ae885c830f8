import { asList, asText, finiteNumber, isRecord, nonBlankText } from '@/core/values/narrow';
import {
  normalizeToolActivityName,
  resolveToolActivityKind,
  resolveToolDetailMode,
  toolActivityCountKey,
  toolActivityLabel,
  toolActivityTitleKey,
} from './activityKinds';
import { RUNNING_TOOL_START } from './activityTimeline';
import type { ToolUse } from './toolUses';
import type { ActivityRow, ToolActivityRow } from './types';

type UsesOfTool = { toolName: string; firstIndex: number; yamlContents: string[]; count: number };

function readStoredRows(stored: unknown): ToolActivityRow[] {
  return asList(stored).flatMap((entry, index) => {
    const toolName = isRecord(entry) ? nonBlankText(entry.toolName) : undefined;
    if (!isRecord(entry) || !toolName) return [];
    return {
      id: asText(entry.id) ?? `stored-${index}`,
      toolName,
      title: asText(entry.title),
      status: asText(entry.status) ?? 'done',
      detail: asText(entry.detail),
      count: finiteNumber(entry.count),
      startedAt: finiteNumber(entry.startedAt),
      durationMs: finiteNumber(entry.durationMs),
    };
  });
}

function groupByName(uses: readonly ToolUse[]): Map<string, UsesOfTool> {
  const groups = new Map<string, UsesOfTool>();
  uses.forEach(({ toolName, normalizedName, yamlContent, count }, index) => {
    if (!normalizedName) return;
    const group = groups.get(normalizedName) ?? { toolName, firstIndex: index, yamlContents: [], count: 0 };
    group.yamlContents.push(yamlContent);
    group.count += count;
    groups.set(normalizedName, group);
  });
  return groups;
}

function toActivityRow(row: ToolActivityRow, uses?: UsesOfTool): ActivityRow {
  const kind = resolveToolActivityKind(row.toolName);
  const count = [row.count, uses?.count].find((candidate) => candidate !== undefined && candidate > 0);
  return {
    ...row,
    kind,
    title: row.title ?? '',
    titleKey: toolActivityTitleKey(kind, row.toolName),
    toolLabel: toolActivityLabel(row.toolName),
    count,
    countKey: count === undefined ? undefined : toolActivityCountKey(kind),
    detailMode: resolveToolDetailMode(row.toolName),
    yamlContents: uses?.yamlContents ?? [],
  };
}

/** A row for each stored entry, one for each further tool that ran in the text, and one for the tool that runs now. */
export function buildActivityRows(
  stored: unknown,
  uses: readonly ToolUse[],
  runningTool: string | null,
): ActivityRow[] {
  const usesByName = groupByName(uses);
  const rows = readStoredRows(stored).map((row) =>
    toActivityRow(row, usesByName.get(normalizeToolActivityName(row.toolName))),
  );

  const storedNames = new Set(rows.map((row) => normalizeToolActivityName(row.toolName)));
  for (const [name, group] of usesByName) {
    if (storedNames.has(name)) continue;
    const { toolName, firstIndex } = group;
    const id = `text-${firstIndex}-${name}`;
    rows.push(toActivityRow({ id, toolName, status: 'done', startedAt: firstIndex + 1 }, group));
  }

  if (runningTool) {
    const id = `running-${normalizeToolActivityName(runningTool)}`;
    rows.push(toActivityRow({ id, toolName: runningTool, status: 'running', startedAt: RUNNING_TOOL_START }));
  }
  return rows;
}
