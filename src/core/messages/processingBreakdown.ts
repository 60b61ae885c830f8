import { SECOND_MS } from '@/core/time/units';
import { asRecord, asText, finiteNumber, type UnknownRecord } from '@/core/values/narrow';

/** One phase of producing an answer, as stored: `phase`, `type`, `duration` in milliseconds and `metadata`. */
export type ProcessingMetric = UnknownRecord;

const PHASES = [
  { name: 'ttft', icon: '⚡', labelKey: 'common.chat.messageInfo.metrics.ttft' },
  { name: 'streaming', icon: '💬', labelKey: 'common.chat.messageInfo.metrics.streaming' },
  { name: 'grounding', icon: '🔍', labelKey: 'common.chat.messageInfo.metrics.grounding' },
  { name: 'reasoning', icon: '🧠', labelKey: 'common.chat.messageInfo.metrics.reasoning' },
  { name: 'total_processing', icon: '⏱️', labelKey: 'common.chat.messageInfo.metrics.totalProcessing' },
  { name: 'research', icon: '📚', labelKey: '' },
] as const;

const TYPE_ICONS = new Map<unknown, string>([
  ['research', '📚'],
  ['thinking', '💭'],
  ['api_call', '🌐'],
  ['tool_execution', '🔧'],
  ['analysis', '📊'],
  ['planning', '📝'],
]);

const TOTAL = { key: 'total-duration', icon: '📊', labelKey: 'common.chat.messageInfo.totalDuration' } as const;
const COUNTED = { tokenCount: 'tokens', thinkBlocks: 'blocks', sourceCount: 'sources' };

export type ProcessingBreakdownRow = {
  key: string;
  icon: string;
  labelKey: (typeof PHASES)[number]['labelKey'] | typeof TOTAL.labelKey;
  durationSeconds: number;
  percentage?: number;
  supplemental?: string;
  isTotal?: boolean;
};

const durationOf = (metric?: ProcessingMetric) => finiteNumber(metric?.duration) ?? 0;
const nameOf = (metric: ProcessingMetric) => asText(metric.phase) || asText(metric.type);
const phaseOf = (metric: ProcessingMetric) => PHASES.find(({ name }) => name === nameOf(metric));
const metricIcon = (metric: ProcessingMetric) => phaseOf(metric)?.icon ?? TYPE_ICONS.get(metric.type) ?? '⚙️';
const metricLabelKey = (metric: ProcessingMetric) => phaseOf(metric)?.labelKey ?? '';

function supplementalOf(metric: ProcessingMetric, percentage = 0): string | undefined {
  const counts = Object.entries(COUNTED).flatMap(([field, unit]) => {
    const count = finiteNumber(asRecord(metric.metadata)?.[field]);
    return count ? `(${count} ${unit})` : [];
  });
  return [...(percentage > 0 ? [`(${percentage}%)`] : []), ...counts].join(' ') || undefined;
}

export function formatProcessingBreakdown(metrics: readonly ProcessingMetric[]): ProcessingBreakdownRow[] {
  const total = metrics.reduce((sum, metric) => sum + durationOf(metric), 0);
  const grounding = durationOf(metrics.find(({ phase }) => phase === 'grounding'));

  const rows = metrics.map((metric, index): ProcessingBreakdownRow => {
    const duration = durationOf(metric);
    // The wait for the first token includes the research, which has a row of its own.
    const shown = metric.phase === 'ttft' && grounding ? Math.max(0, duration - grounding) : duration;
    const percentage = total > SECOND_MS ? Math.round((duration / total) * 100) : undefined;
    return {
      key: nameOf(metric) || String(index),
      icon: metricIcon(metric),
      labelKey: metricLabelKey(metric),
      durationSeconds: shown / SECOND_MS,
      percentage,
      supplemental: supplementalOf(metric, percentage),
    };
  });
  return rows.length > 1 && total > 0
    ? [...rows, { ...TOTAL, durationSeconds: total / SECOND_MS, isTotal: true }]
    : rows;
}
