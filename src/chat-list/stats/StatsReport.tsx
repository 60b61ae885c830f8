import { StyleSheet, View } from 'react-native';
import { listProcessingPhases } from '@/core/conversations/list/listProcessingPhases';
import type { ConversationStats, ModelStats, ProcessingMetrics } from '@/core/conversations/stats/types';
import { formatDate } from '@/core/time/formatDate';
import { formatDuration } from '@/core/time/formatDuration';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';
import { MonospaceValue, StatCard, StatLabel, StatsPanel, StatsSection, TokenStat } from './statsPieces';

export function StatsReport({ stats }: { stats: ConversationStats }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <>
      <StatsSection title={t('common.chatList.stats.general')}>
        <View style={styles.grid}>
          <StatCard label={t('common.chatList.stats.created')} value={formatDate(stats.creationDate)} />
          <StatCard label={t('common.chatList.stats.modified')} value={formatDate(stats.lastModifiedDate)} />
          <StatCard
            label={t('common.chatList.stats.userMessages')}
            value={String(stats.totalUserMessages)}
            accent={colors.primary}
          />
          <StatCard
            label={t('common.chatList.stats.assistantMessages')}
            value={String(stats.totalAssistantMessages)}
            accent={colors.accent}
          />
        </View>
      </StatsSection>
      {stats.modelStats.length > 0 && (
        <StatsSection title={t('common.chatList.stats.modelsUsed')}>
          {stats.modelStats.map((model) => (
            <ModelCard key={model.modelId} model={model} />
          ))}
        </StatsSection>
      )}
      {stats.totalStreamingDurationMs > 0 && (
        <StatsSection title={t('common.chatList.stats.timingMetrics')}>
          <View style={styles.grid}>
            <StatCard
              label={t('common.chatList.stats.totalGenerationTime')}
              value={formatDuration(stats.totalStreamingDurationMs)}
              accent={colors.success}
            >
              <ProcessingBreakdown metrics={stats.processingMetrics} />
            </StatCard>
          </View>
        </StatsSection>
      )}
    </>
  );
}

function ModelCard({ model }: { model: ModelStats }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <StatsPanel>
      <View style={styles.row}>
        <View style={styles.fill}>
          <AppText style={styles.modelName}>{model.modelName}</AppText>
          <AppText variant="caption" color={colors.textMuted}>
            {model.modelId}
          </AppText>
        </View>
        <AppText variant="caption">{t('common.chatList.stats.responses', { count: model.assistantMessages })}</AppText>
      </View>
      <View style={styles.row}>
        <TokenStat label={t('common.chatList.stats.inputTokens')} count={model.totalInputTokens} />
        <TokenStat label={t('common.chatList.stats.outputTokens')} count={model.totalOutputTokens} />
      </View>
      {model.totalStreamingDurationMs > 0 && (
        <AppText variant="caption" color={colors.textMuted}>
          {t('common.chatList.stats.generationTime', { duration: formatDuration(model.totalStreamingDurationMs) })}
        </AppText>
      )}
    </StatsPanel>
  );
}

function ProcessingBreakdown({ metrics }: { metrics: ProcessingMetrics }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const phases = listProcessingPhases(metrics);
  if (phases.length === 0) return null;
  return (
    <View style={[styles.breakdown, { borderTopColor: colors.border }]}>
      <StatLabel>{t('common.chatList.stats.processingBreakdown')}</StatLabel>
      {phases.map(({ label, durationMs }) => (
        <View key={label} accessible style={styles.row}>
          <AppText style={styles.fill}>{label}</AppText>
          <MonospaceValue>{formatDuration(durationMs)}</MonospaceValue>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  row: { flexDirection: 'row', gap: spacing.md },
  fill: { flex: 1 },
  modelName: { fontWeight: '700' },
  breakdown: { gap: spacing.sm, paddingTop: spacing.md, borderTopWidth: StyleSheet.hairlineWidth },
});
