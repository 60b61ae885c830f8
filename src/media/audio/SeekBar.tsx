import { useRef } from 'react';
import { StyleSheet, View, type GestureResponderEvent } from 'react-native';
import { formatPlaybackTime } from '@/core/media/files/formatPlaybackTime';
import { useTranslation } from '@/i18n/useTranslation';
import { radius } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { sliderKeyProps } from '@/ui/keyboard/keyboardProps';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';

type Props = {
  positionSeconds: number;
  /** 0 when unknown. */
  durationSeconds: number;
  disabled: boolean;
  onSeek: (seconds: number) => void;
};

const STEP_SECONDS = 5;
const STEP_ACTIONS = [{ name: 'increment' }, { name: 'decrement' }];

/** Set by a tap, the arrow keys or a screen reader's swipe. */
export function SeekBar({ positionSeconds, durationSeconds, disabled, onSeek }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const width = useRef(0);
  const withinClip = (seconds: number) => Math.min(Math.max(seconds, 0), durationSeconds);
  const percent = durationSeconds && (withinClip(positionSeconds) / durationSeconds) * 100;

  const step = (steps: number) => {
    if (!disabled) onSeek(withinClip(positionSeconds + steps * STEP_SECONDS));
  };
  // A release, not a touch: a finger that scrolls the list from here seeks nothing.
  const seekToRelease = ({ nativeEvent }: GestureResponderEvent) => {
    if (width.current > 0) onSeek(withinClip((nativeEvent.locationX / width.current) * durationSeconds));
  };

  return (
    <View
      accessible
      // VoiceOver can't change what has the role "slider".
      accessibilityRole="adjustable"
      tabIndex={disabled ? -1 : 0}
      aria-label={t('common.ui.player.seek')}
      aria-disabled={disabled}
      aria-valuemin={0}
      aria-valuemax={Math.round(durationSeconds)}
      aria-valuenow={Math.floor(withinClip(positionSeconds))}
      aria-valuetext={formatPlaybackTime(positionSeconds)}
      accessibilityActions={STEP_ACTIONS}
      onAccessibilityAction={({ nativeEvent }) => step(nativeEvent.actionName === 'increment' ? 1 : -1)}
      {...sliderKeyProps(step)}
      onLayout={({ nativeEvent }) => {
        width.current = nativeEvent.layout.width;
      }}
      onStartShouldSetResponder={() => !disabled}
      onResponderRelease={seekToRelease}
      style={[styles.touchArea, !disabled && styles.enabled]}
    >
      <View style={[styles.track, { backgroundColor: colors.border }]}>
        <View style={[styles.fill, { width: `${percent}%`, backgroundColor: colors.primary }]} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // It is as high as a touch target without taking that room from what is above and below it.
  touchArea: {
    zIndex: 1,
    height: MIN_TOUCH_TARGET_SIZE,
    marginVertical: (28 - MIN_TOUCH_TARGET_SIZE) / 2,
    justifyContent: 'center',
    borderRadius: radius.sm,
  },
  enabled: { cursor: 'pointer' },
  track: { height: 6, borderRadius: radius.pill, overflow: 'hidden', pointerEvents: 'none' },
  fill: { height: '100%' },
});
