import { StyleSheet, View } from 'react-native';
import { useStore } from 'zustand';
import { formatPlaybackTime } from '@/core/media/files/formatPlaybackTime';
import { useTranslation } from '@/i18n/useTranslation';
import { MediaImage } from '@/media/MediaImage';
import { fixedColors } from '@/theme/fixedColors';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconButton } from '@/ui/buttons/IconButton';
import { InlineError } from '@/ui/feedback/InlineError';
import {
  IconMusic,
  IconPlayerPauseFilled,
  IconPlayerPlayFilled,
  IconRewindBackward15,
  IconRewindForward15,
} from '@/ui/icons';
import { AppText } from '@/ui/text/AppText';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';
import { SeekBar } from './SeekBar';
import type { AudioTransport } from './useAudioTransport';

type Props = {
  title: string;
  subtitle?: string | null;
  coverArtUrl?: string | null;
  durationSeconds?: number;
  transport: AudioTransport;
  /** Play was pressed while nothing is loaded: the host finds the file and hands it to the transport. */
  onPlay: () => void;
  error?: string | null;
};

export const AUDIO_PLAYER_HEIGHT = 208;
const SKIP_SECONDS = 15;

export function AudioPlayerCard({
  title,
  subtitle,
  coverArtUrl,
  durationSeconds = 0,
  transport,
  onPlay,
  error,
}: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { status } = transport;
  const duration = durationSeconds > 0 ? durationSeconds : 0;
  const isIdle = status === 'idle';
  const isPlaying = status === 'playing';
  const canSeek = isPlaying || status === 'paused';
  const note = <IconMusic size={28} color={colors.primary} />;
  const skipButton = {
    repeats: true,
    size: MIN_TOUCH_TARGET_SIZE,
    iconSize: 26,
    hitSlop: spacing.sm,
    disabled: !canSeek,
  };

  return (
    <View
      role="group"
      aria-label={title}
      style={[styles.card, { backgroundColor: colors.card, borderColor: colors.border }]}
    >
      <View style={styles.heading}>
        <MediaImage
          uri={coverArtUrl}
          placeholder={note}
          fallback={note}
          style={[styles.artwork, { backgroundColor: colors.primarySoft }]}
        />
        <View style={styles.titles}>
          <AppText color={colors.textStrong} numberOfLines={2} style={styles.title}>
            {title}
          </AppText>
          {!!subtitle && (
            <AppText variant="caption" color={colors.textMuted} numberOfLines={1}>
              {subtitle}
            </AppText>
          )}
        </View>
      </View>
      <PlaybackPosition transport={transport} duration={duration} disabled={!canSeek || !duration} />
      <View style={styles.controls}>
        <IconButton
          {...skipButton}
          icon={IconRewindBackward15}
          accessibilityLabel={t('common.ui.player.skipBack')}
          onPress={() => transport.seekBy(-SKIP_SECONDS)}
        />
        <IconButton
          icon={isPlaying ? IconPlayerPauseFilled : IconPlayerPlayFilled}
          accessibilityLabel={t(isPlaying ? 'common.ui.player.pause' : 'common.ui.player.play')}
          size={56}
          iconSize={24}
          color={fixedColors.white}
          loading={status === 'loading'}
          onPress={() => (isIdle ? onPlay() : transport.toggle())}
          style={{ backgroundColor: colors.primary }}
        />
        <IconButton
          {...skipButton}
          icon={IconRewindForward15}
          accessibilityLabel={t('common.ui.player.skipForward')}
          onPress={() => transport.seekBy(SKIP_SECONDS)}
        />
      </View>
      <InlineError message={error} />
    </View>
  );
}

type PositionProps = { transport: AudioTransport; duration: number; disabled: boolean };

function PlaybackPosition({ transport, duration, disabled }: PositionProps) {
  const { colors } = useTheme();
  const { positionSeconds } = useStore(transport.store);
  return (
    <View>
      <SeekBar
        positionSeconds={positionSeconds}
        durationSeconds={duration}
        disabled={disabled}
        onSeek={transport.seekTo}
      />
      <View style={styles.times}>
        <AppText variant="caption" color={colors.textMuted} style={styles.time}>
          {formatPlaybackTime(positionSeconds)}
        </AppText>
        <AppText variant="caption" color={colors.textMuted} style={styles.time}>
          {duration ? formatPlaybackTime(duration) : '--:--'}
        </AppText>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    minHeight: AUDIO_PLAYER_HEIGHT,
    gap: spacing.sm,
    padding: spacing.md,
    borderWidth: 1,
    borderRadius: radius.md,
  },
  heading: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  artwork: { width: 64, height: 64, borderRadius: radius.sm },
  titles: { flex: 1, gap: 2 },
  title: { fontWeight: '700' },
  times: { flexDirection: 'row', justifyContent: 'space-between' },
  time: { fontVariant: ['tabular-nums'] },
  controls: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: spacing.xl },
});
