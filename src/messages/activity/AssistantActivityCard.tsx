import { StyleSheet, View } from 'react-native';
import { normalizeToolActivityName } from '@/core/tool-activity/activityKinds';
import { formatToolActivityDuration } from '@/core/tool-activity/formatToolActivityDuration';
import type { ActivityRow, AssistantActivityModel, TimelineEntry } from '@/core/tool-activity/types';
import { useTranslation } from '@/i18n/useTranslation';
import { ChatStatusRow } from '@/messages/ChatStatusRow';
import { useKeepRowMounted } from '@/messages/list/pinnedRows';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconTool } from '@/ui/icons';
import { ReasoningBlock } from '@/ui/markdown/ReasoningBlock';
import { ActivityLine } from './ActivityLine';
import { resolveHeaderLabel } from './activityTexts';
import { iconForToolActivityKind } from './iconForToolActivityKind';
import { ToolEntry, type WebToolCallbacks } from './ToolEntry';
import { useActivityExpansion } from './useActivityExpansion';

type Props = WebToolCallbacks & { messageKey: string; model: AssistantActivityModel };

/** A tool's first finished row is keyed by name: its id changes when the stored answer replaces the streamed one. */
function rowKey(row: ActivityRow, rows: readonly ActivityRow[]): string {
  const name = normalizeToolActivityName(row.toolName);
  const first = rows.find((other) => other.status !== 'running' && normalizeToolActivityName(other.toolName) === name);
  return first?.id === row.id ? `tool:${name}` : row.id;
}

/** What the model did for an answer: one line, which expands to its tools and its reasoning. */
export function AssistantActivityCard({ messageKey, model, ...callbacks }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const expansion = useActivityExpansion(model);
  // A card that somebody has opened stays mounted, and so stays open. A busy card opens by itself.
  useKeepRowMounted(messageKey, expansion.isExpanded && !model.isBusy);
  if (model.isEmpty) return null;

  function renderReasoning(isRunning: boolean) {
    const text = model.reasoning?.text;
    return (
      <View key="reasoning">
        <ActivityLine
          status={isRunning ? 'running' : 'done'}
          icon={iconForToolActivityKind('thinking')}
          iconColor={colors.accent}
          title={t(`common.chat.activity.row.${isRunning ? 'thinking' : 'reasoning'}`)}
          duration={formatToolActivityDuration(model.reasoning?.durationMs)}
          expanded={expansion.isReasoningExpanded}
          hasChevron={Boolean(text)}
          onPress={text ? expansion.toggleReasoning : undefined}
        />
        {expansion.isReasoningExpanded && text ? (
          <View style={styles.inset}>
            <ReasoningBlock text={text} isGrowing={isRunning} />
          </View>
        ) : null}
      </View>
    );
  }

  function renderEntry(entry: TimelineEntry) {
    if (entry.type === 'thinking') return renderReasoning(entry.isRunning || model.isThinking);
    if (entry.type === 'progress') {
      return (
        <View key={entry.id} style={styles.inset}>
          <ChatStatusRow leading={<Spinner />} label={entry.label} />
        </View>
      );
    }
    const key = rowKey(entry.row, model.rows);
    return (
      <ToolEntry
        key={key}
        rowKey={key}
        row={entry.row}
        expanded={expansion.expandedRows.includes(key)}
        onToggle={expansion.toggleRow}
        {...callbacks}
      />
    );
  }

  return (
    <View style={[styles.card, { borderColor: colors.border, backgroundColor: colors.card }]}>
      <ActivityLine
        {...(model.isBusy ? { status: 'running' } : { icon: IconTool })}
        title={resolveHeaderLabel(model, t)}
        detail={model.header.hint}
        expanded={expansion.isExpanded}
        hasChevron
        onPress={expansion.toggleCard}
      />
      {expansion.isExpanded && (
        <View style={[styles.timeline, { borderColor: colors.border }]}>{model.timeline.map(renderEntry)}</View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: spacing.md, borderRadius: radius.md, borderWidth: StyleSheet.hairlineWidth },
  timeline: { borderTopWidth: StyleSheet.hairlineWidth, paddingVertical: spacing.xs },
  inset: { paddingHorizontal: spacing.md },
});
