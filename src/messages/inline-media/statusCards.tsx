import { StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';
import { progressBarPercent } from '@/core/media/inline/mediaRunState';
import type { MediaMarkerType } from '@/core/message-list/mediaMarkers';
import { useTranslation } from '@/i18n/useTranslation';
import { AUDIO_PLAYER_HEIGHT } from '@/media/audio/AudioPlayerCard';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconAlertTriangle, IconCube } from '@/ui/icons';
import { AppText } from '@/ui/text/AppText';

const ICON_SIZE = 20;

/** The sizes of the results. A waiting card is as large, so that nothing around it moves when the result comes. */
const rooms: Partial<Record<MediaMarkerType, ViewStyle>> = {
  image: { aspectRatio: 1 },
  video: { aspectRatio: 16 / 9 },
  music: { minHeight: AUDIO_PLAYER_HEIGHT },
};

function Card({ style, ...view }: ViewProps) {
  const { colors } = useTheme();
  return <View {...view} style={[styles.card, { backgroundColor: colors.card, borderColor: colors.border }, style]} />;
}

type ProgressProps = { text: string; mediaType: MediaMarkerType; progress?: number };

export function ProgressCard({ text, mediaType, progress }: ProgressProps) {
  const { colors } = useTheme();
  const percent = progressBarPercent(progress);
  return (
    <Card accessible style={rooms[mediaType]}>
      <View style={styles.line}>
        <View aria-hidden>
          <Spinner />
        </View>
        <AppText color={colors.textMuted} numberOfLines={2} style={styles.text}>
          {text}
        </AppText>
      </View>
      {percent !== undefined && (
        <View
          role="progressbar"
          aria-label={text}
          aria-valuemin={0}
          aria-valuemax={100}
          aria-valuenow={percent}
          style={[styles.track, { backgroundColor: colors.border }]}
        >
          <View style={[styles.fill, { width: `${percent}%`, backgroundColor: colors.primary }]} />
        </View>
      )}
    </Card>
  );
}

type FailureProps = { text: string; isPicture: boolean; onRetry?: () => void };

export function FailureCard({ text, isPicture, onRetry }: FailureProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <Card style={isPicture && rooms.image}>
      <View style={styles.line}>
        <IconAlertTriangle size={ICON_SIZE} color={colors.errorText} />
        <AppText numberOfLines={3} style={styles.text}>
          {text}
        </AppText>
      </View>
      {onRetry && (
        <PrimaryButton variant="ghost" onPress={() => onRetry()} style={styles.retry}>
          {t('common.chat.inlineMedia.retry')}
        </PrimaryButton>
      )}
    </Card>
  );
}

export function Model3dCard() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <Card>
      <View style={styles.line}>
        <IconCube size={ICON_SIZE} color={colors.primary} />
        <AppText variant="caption" style={styles.text}>
          {t('common.chat.inlineMedia.model3dHint')}
        </AppText>
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: spacing.md, padding: spacing.md, borderWidth: 1, borderRadius: radius.md },
  line: { minHeight: 24, flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  text: { flex: 1 },
  track: { height: 6, borderRadius: radius.pill, overflow: 'hidden' },
  fill: { height: '100%' },
  retry: { alignSelf: 'flex-start' },
});
