import { useId, useState, type ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { Defs, LinearGradient, Rect, Stop } from 'react-native-svg';
import { fixedColors } from '@/theme/fixedColors';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { Drawing } from '@/ui/artwork/Drawing';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import { fontScaleToFit } from '@/ui/text/fontScale';

type PillProps = {
  /** The visible label, which is also the accessible name. */
  children: string;
  disabled?: boolean;
  /** Shows a spinner and ignores presses. */
  loading?: boolean;
  onPress: () => void;
};

type PillLook = {
  body?: ViewStyle;
  fill?: ReactNode;
  labelColor?: string;
  pressedOpacity?: number;
  inactiveOpacity?: number;
  keepsLabelWhileLoading?: boolean;
};

/** The page's margins and the pill's padding, on both sides together. */
const WIDTH_AROUND_LABEL = 108;

function Pill({
  children: label,
  disabled = false,
  loading = false,
  onPress,
  body,
  fill,
  labelColor = fixedColors.white,
  pressedOpacity = 0.9,
  inactiveOpacity = 0.5,
  keepsLabelWhileLoading = false,
}: PillProps & PillLook) {
  const ae = useTheme().colors.authEntry;
  const labelWidth = useWindowDimensions().width - WIDTH_AROUND_LABEL;
  const inactive = disabled || loading;
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={loading}
      disabled={inactive}
      onPress={() => onPress()}
      style={({ pressed }) => [
        styles.pill,
        { minHeight: ae.pillMinHeight },
        body,
        pressed && { opacity: pressedOpacity },
        inactive && { opacity: inactiveOpacity },
      ]}
    >
      {fill}
      {loading && <ActivityIndicator aria-hidden color={labelColor} />}
      {(!loading || keepsLabelWhileLoading) && (
        <AppText
          color={labelColor}
          maxFontSizeMultiplier={fontScaleToFit(label, ae.ctaLabelFontSize, labelWidth)}
          style={[styles.label, { fontSize: ae.ctaLabelFontSize, fontWeight: ae.ctaLabelFontWeight }]}
        >
          {label}
        </AppText>
      )}
    </Pressable>
  );
}

export function AuthSolidPill({ backgroundColor, ...pill }: PillProps & { backgroundColor: string }) {
  // The system's high contrast takes the background away and leaves the border.
  const body = { backgroundColor, borderWidth: StyleSheet.hairlineWidth, borderColor: backgroundColor };
  return <Pill {...pill} body={body} inactiveOpacity={pill.loading ? 0.6 : 0.5} keepsLabelWhileLoading />;
}

export function AuthOutlinePill(pill: PillProps) {
  const ae = useTheme().colors.authEntry;
  const body = { borderWidth: StyleSheet.hairlineWidth, borderColor: ae.ghostBorder };
  return <Pill {...pill} body={body} labelColor={ae.ghostText} pressedOpacity={0.85} />;
}

export function AuthGradientPill(pill: PillProps) {
  return <Pill {...pill} fill={<GradientFill />} />;
}

function GradientFill() {
  const ae = useTheme().colors.authEntry;
  // Element ids must be unique in the page, and the screens underneath keep their pills mounted.
  const gradientId = `pill${useId().replace(/\W/g, '')}`;
  const [size, setSize] = useState<{ width: number; height: number } | null>(null);

  return (
    <View
      onLayout={({ nativeEvent: { layout } }) => {
        if (layout.width > 0) setSize({ width: layout.width, height: layout.height });
      }}
      style={[StyleSheet.absoluteFill, styles.fill, !size && { backgroundColor: ae.loginCtaBackground }]}
    >
      {size && (
        <Drawing {...size}>
          <Defs>
            <LinearGradient id={gradientId} x1="0" y1="0" x2="1" y2="0">
              <Stop offset="0" stopColor={ae.loginCtaBackground} />
              <Stop offset="1" stopColor={ae.loginCtaBackgroundEnd} />
            </LinearGradient>
          </Defs>
          <Rect {...size} rx={size.height / 2} fill={`url(#${gradientId})`} />
        </Drawing>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.sm,
    borderRadius: radius.pill,
  },
  fill: { borderRadius: radius.pill, pointerEvents: 'none' },
  label: { flexShrink: 1, textAlign: 'center' },
});
