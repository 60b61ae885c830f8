import { useRef } from 'react';
import { StyleSheet, View, type GestureResponderEvent } from 'react-native';
import { formatTemperatureValue, TEMPERATURE_MAX, TEMPERATURE_MIN } from '@/core/models/temperature';
import { stepTemperature, temperatureTrackPercent, valueFromPosition } from '@/core/models/temperatureTrack';
import { useTranslation } from '@/i18n/useTranslation';
import { fixedColors } from '@/theme/fixedColors';
import { radius, spacing, typography } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { sliderKeyProps } from '@/ui/keyboard/keyboardProps';
import { AppText } from '@/ui/text/AppText';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';

type Props = { value: number; disabled?: boolean; onChange: (value: number) => void };

const THUMB_SIZE = 24;
const STEP_ACTIONS = [{ name: 'increment' }, { name: 'decrement' }];

/** Set by a tap, a drag, the arrow keys or a screen reader's swipe. */
export function TemperatureSlider({ value, disabled = false, onChange }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const track = useRef({ left: 0, width: 0 });
  const percent = `${temperatureTrackPercent(value)}%` as const;
  const tint = disabled ? colors.textFaint : colors.primary;

  const follow = ({ nativeEvent }: GestureResponderEvent) =>
    onChange(valueFromPosition(nativeEvent.pageX - track.current.left, track.current.width, value));

  const handleTrackPress = (event: GestureResponderEvent) => {
    // `locationX` is the track's only while the finger is on it; a drag goes on by the page's coordinates.
    track.current.left = event.nativeEvent.pageX - event.nativeEvent.locationX;
    follow(event);
  };

  const step = (steps: number) => {
    if (!disabled) onChange(stepTemperature(value, steps));
  };

  return (
    <View style={styles.slider}>
      <AppText aria-hidden color={disabled ? colors.textMuted : colors.textStrong} style={styles.value}>
        {formatTemperatureValue(value)}
      </AppText>
      <View
        accessible
        // VoiceOver can't change what has the role "slider".
        accessibilityRole="adjustable"
        tabIndex={0}
        aria-label={t('common.chat.conversationSettings.rows.temperature')}
        aria-disabled={disabled}
        // In tenths, since a device takes whole numbers only.
        aria-valuemin={TEMPERATURE_MIN * 10}
        aria-valuemax={TEMPERATURE_MAX * 10}
        aria-valuenow={Math.round(value * 10)}
        aria-valuetext={formatTemperatureValue(value)}
        accessibilityActions={STEP_ACTIONS}
        onAccessibilityAction={({ nativeEvent }) => step(nativeEvent.actionName === 'increment' ? 1 : -1)}
        {...sliderKeyProps(step)}
        onLayout={({ nativeEvent }) => {
          track.current.width = nativeEvent.layout.width;
        }}
        onStartShouldSetResponder={() => !disabled}
        onResponderTerminationRequest={() => false}
        onResponderGrant={handleTrackPress}
        onResponderMove={follow}
        style={[styles.touchArea, !disabled && styles.enabled]}
      >
        <View style={[styles.track, { backgroundColor: colors.borderStrong }]}>
          <View style={[styles.fill, { width: percent, backgroundColor: tint }]} />
        </View>
        <View style={[styles.thumb, { left: percent, borderColor: tint }]} />
      </View>
      <View style={styles.ends}>
        <AppText variant="caption" color={colors.textMuted}>
          {t('common.chat.conversationSettings.temperature.precise', {
            value: formatTemperatureValue(TEMPERATURE_MIN),
          })}
        </AppText>
        <AppText variant="caption" color={colors.textMuted}>
          {t('common.chat.conversationSettings.temperature.creative', {
            value: formatTemperatureValue(TEMPERATURE_MAX),
          })}
        </AppText>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  slider: { gap: spacing.xs, paddingVertical: spacing.md, userSelect: 'none' },
  value: { fontSize: typography.display, fontWeight: '700', textAlign: 'center' },
  touchArea: {
    height: MIN_TOUCH_TARGET_SIZE,
    justifyContent: 'center',
    marginHorizontal: THUMB_SIZE / 2,
    borderRadius: radius.sm,
  },
  enabled: { cursor: 'pointer' },
  track: { height: 6, borderRadius: radius.pill, overflow: 'hidden', pointerEvents: 'none' },
  fill: { height: '100%' },
  thumb: {
    position: 'absolute',
    width: THUMB_SIZE,
    height: THUMB_SIZE,
    marginLeft: -THUMB_SIZE / 2,
    borderRadius: radius.pill,
    borderWidth: 3,
    backgroundColor: fixedColors.white,
    pointerEvents: 'none',
  },
  ends: { flexDirection: 'row', justifyContent: 'space-between', gap: spacing.md },
});
