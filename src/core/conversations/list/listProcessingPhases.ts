import type { ProcessingMetrics } from '@/core/conversations/stats/types';

const PHASES: readonly (keyof ProcessingMetrics)[] = [
  'thinking',
  'research',
  'tool_execution',
  'api_call',
  'analysis',
  'planning',
  'other',
];

const capitalize = (word: string) => word.charAt(0).toUpperCase() + word.slice(1);

/** The phases that took any time, named after their keys: "tool_execution" reads "Tool Execution". */
export function listProcessingPhases(metrics: ProcessingMetrics): { label: string; durationMs: number }[] {
  return PHASES.filter((phase) => metrics[phase] > 0).map((phase) => ({
    label: phase.split('_').map(capitalize).join(' '),
    durationMs: metrics[phase],
  }));
}
