import { memo, useEffect, useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { joinCaption } from '@/core/media/library/itemTexts';
import { firstIdText } from '@/core/media/mediaTypes';
import { isActiveMediaRunStatus, isMediaRunStatus, type MediaRun } from '@/core/media/runs/mediaRun';
import { canCancelRun, canRetryRun, runProgress, runPromptExcerpt } from '@/core/media/runs/runRules';
import { errorMessage } from '@/core/values/errors';
import { useTranslation } from '@/i18n/useTranslation';
import { useCardSurface } from '@/media-studio/common/useCardSurface';
import type { AppTheme } from '@/theme/appTheme';
import { opacity, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconButton } from '@/ui/buttons/IconButton';
import { AlertText } from '@/ui/feedback/AlertText';
import { IconPlayerStopFilled, IconRefresh } from '@/ui/icons';
import { ScrolledIntoView } from '@/ui/layout/ScrolledIntoView';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import { useIsUnderWay } from '@/ui/workUnderWay';
import { useHasStarted } from './startRun';
import { runWorkId, SETTLING_MS } from './useRunActions';

const BUTTON_SIZE = 32;
const LEAST_BAR_PERCENT = 4;
const UNKNOWN_BAR_PERCENT = 8;

type Props = {
  run: MediaRun;
  hasRetryParams: boolean;
  busy: boolean;
  inlineError?: string | null;
  /** Without one the card is plain content. */
  onPress?: (run: MediaRun) => void;
  onCancel: (run: MediaRun) => void;
  onRetry: (run: MediaRun) => void;
  style?: StyleProp<ViewStyle>;
};

function statusColor({ colors }: AppTheme, status: string): string {
  if (status === 'completed') return colors.success;
  if (status === 'failed') return colors.error;
  return status === 'cancelled' ? colors.textMuted : colors.primary;
}

/** "Cancel run" has become "Retry run" under the finger. Whoever taps once more would pay for a new run. */
function useHasJustEnded(isActive: boolean): boolean {
  const [wasActive, setWasActive] = useState(isActive);
  useEffect(() => {
    const timer = setTimeout(() => setWasActive(isActive), isActive ? 0 : SETTLING_MS);
    return () => clearTimeout(timer);
  }, [isActive]);
  return wasActive && !isActive;
}

export const RunCard = memo(function RunCard({
  run,
  hasRetryParams,
  busy,
  inlineError,
  onPress,
  onCancel,
  onRetry,
  style,
}: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const surface = useCardSurface();
  const isUnderWay = useIsUnderWay(runWorkId(run));
  const hasRetried = useHasStarted(runWorkId(run));
  const canCancel = canCancelRun(run);
  const hasJustEnded = useHasJustEnded(canCancel);
  const hasButton = canCancel || canRetryRun(run, hasRetryParams);
  const summary = <RunSummary run={run} hasButton={hasButton} hasRetried={hasRetried} />;
  // A card that comes back with its error, as after a look at another tab, leaves the page where it is.
  const [earlierError] = useState(inlineError);
  const ErrorFrame = inlineError === earlierError ? View : ScrolledIntoView;

  // The button is beside the pressable area: inside it, keyboards and screen readers wouldn't reach it.
  return (
    <View testID="run-card" style={[surface, style]}>
      {onPress ? (
        <Pressable
          role="button"
          onPress={() => onPress(run)}
          style={({ pressed }) => [styles.summary, pressed && styles.pressed]}
        >
          {summary}
        </Pressable>
      ) : (
        <View style={styles.summary}>{summary}</View>
      )}
      {hasButton && (
        <IconButton
          icon={canCancel ? IconPlayerStopFilled : IconRefresh}
          accessibilityLabel={t(canCancel ? 'common.mediaStudio.runs.cancel' : 'common.mediaStudio.runs.retry')}
          color={canCancel ? colors.iconMuted : colors.primary}
          size={BUTTON_SIZE}
          iconSize={18}
          disabled={(busy && !isUnderWay) || hasRetried || hasJustEnded}
          loading={isUnderWay}
          onPress={() => (canCancel ? onCancel(run) : onRetry(run))}
          style={styles.button}
        />
      )}
      {inlineError && (
        <ErrorFrame style={styles.inlineError}>
          <AlertText variant="caption" color={colors.errorText} numberOfLines={4}>
            {inlineError}
          </AlertText>
        </ErrorFrame>
      )}
    </View>
  );
});

function RunSummary({ run, hasButton, hasRetried }: { run: MediaRun; hasButton: boolean; hasRetried: boolean }) {
  const { t } = useTranslation();
  const theme = useTheme();
  const { colors } = theme;
  const status = firstIdText(run.status);
  const statusLabel = isMediaRunStatus(status) ? t(`common.mediaStudio.runs.status.${status}`) : status;
  const isActive = isActiveMediaRunStatus(status);
  const progress = runProgress(run);
  const barPercent = progress === undefined ? UNKNOWN_BAR_PERCENT : Math.max(LEAST_BAR_PERCENT, progress);
  const error = firstIdText(run.error) || errorMessage(run.error, '');

  return (
    <>
      <View style={[styles.header, hasButton && styles.besideButton]}>
        <View style={[styles.dot, { backgroundColor: statusColor(theme, status) }]} />
        <AppText variant="caption" numberOfLines={1} style={styles.status}>
          {joinCaption(statusLabel, firstIdText(run.provider, run.model))}
        </AppText>
        {isActive && progress !== undefined && (
          <AppText variant="caption" color={colors.textMuted} style={styles.percent}>
            {`${Math.round(progress)}%`}
          </AppText>
        )}
        {hasRetried && (
          <AppText variant="caption" color={colors.success}>
            {t('common.mediaStudio.started')}
          </AppText>
        )}
      </View>
      <AppText variant="caption" color={colors.textMuted} numberOfLines={2}>
        {runPromptExcerpt(run)}
      </AppText>
      {isActive && (
        <View style={[styles.track, { backgroundColor: colors.backgroundAlt }]}>
          <View style={[styles.fill, { width: `${barPercent}%`, backgroundColor: colors.primary }]} />
        </View>
      )}
      {error !== '' && (
        <AppText variant="caption" color={colors.errorText} numberOfLines={2}>
          {error}
        </AppText>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  summary: { flexGrow: 1, gap: spacing.sm, padding: spacing.md, borderRadius: radius.md },
  pressed: { opacity: opacity.pressed },
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  besideButton: { paddingRight: BUTTON_SIZE },
  dot: { width: 8, height: 8, borderRadius: radius.pill },
  status: { flex: 1, fontWeight: '600' },
  percent: { fontVariant: ['tabular-nums'] },
  button: { position: 'absolute', top: 5, right: spacing.sm },
  track: { height: 4, borderRadius: radius.pill, overflow: 'hidden' },
  fill: { height: '100%', borderRadius: radius.pill },
  inlineError: { marginHorizontal: spacing.md, marginBottom: spacing.md },
});
