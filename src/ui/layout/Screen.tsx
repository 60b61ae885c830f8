import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View, type StyleProp, type ViewStyle } from 'react-native';
import { fontSizes, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';
import { fontScaleToFit } from '@/ui/text/fontScale';
import { HEADER_CIRCLE_BUTTON_SIZE } from './layoutRules';
import { ScreenFrame } from './ScreenFrame';
import { ScreenHeader } from './ScreenHeader';

const NARROW_WINDOW_WIDTH = 360;

type HeadingProps = {
  title?: string;
  /** A text becomes the muted second line; any other node is rendered as it is. Not shown under a fixed header. */
  subtitle?: ReactNode;
  subtitleLines?: number;
  leading?: ReactNode;
  action?: ReactNode;
};

type Props = HeadingProps & {
  /** False for content that scrolls by itself. */
  scroll?: boolean;
  /** A centred title that stays put, in place of the large one that scrolls away. */
  fixedHeader?: boolean;
  /** The stack's header keeps clear of the top inset already. */
  underStackHeader?: boolean;
  /** Centres the content under this width in the wide layouts. */
  maxContentWidth?: number;
  /** Over the content column's padding of 16 and gap of 12. */
  contentStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** The scaffold of the main sections and general pages. */
export function Screen({
  title,
  subtitle,
  subtitleLines,
  leading,
  action,
  scroll = true,
  fixedHeader = false,
  underStackHeader = false,
  children,
  ...frame
}: Props) {
  if (fixedHeader) {
    const header = title ? <ScreenHeader title={title} leading={leading} action={action} /> : null;
    return (
      <ScreenFrame {...frame} scroll={scroll} header={header}>
        {children}
      </ScreenFrame>
    );
  }
  return (
    <ScreenFrame {...frame} scroll={scroll} insetTop={!underStackHeader}>
      <LargeHeading title={title} subtitle={subtitle} subtitleLines={subtitleLines} leading={leading} action={action} />
      {children}
    </ScreenFrame>
  );
}

/** A screen whose list scrolls by itself puts this at the top of that list. */
export function LargeHeading({ title, subtitle, subtitleLines, leading, action }: HeadingProps) {
  const { colors } = useTheme();
  const { width } = useWindowDimensions();
  if (!title && !subtitle && !leading && !action) return null;

  // Beside a button on a small phone, a long German title would otherwise break in the middle of its word.
  const titleWidth = width - 2 * spacing.lg - (leading ? HEADER_CIRCLE_BUTTON_SIZE + spacing.md : 0);
  const fontSize = leading && width < NARROW_WINDOW_WIDTH ? fontSizes.narrowLargeTitle : fontSizes.largeTitle;
  return (
    <View style={styles.heading}>
      {leading}
      <View style={[styles.texts, Boolean(leading) && styles.besideButton]}>
        {title ? (
          <AppText
            variant="title"
            role="heading"
            maxFontSizeMultiplier={fontScaleToFit(title, fontSize, titleWidth)}
            style={[styles.title, { fontSize }]}
          >
            {title}
          </AppText>
        ) : null}
        {subtitle && typeof subtitle === 'string' ? (
          <AppText variant="caption" color={colors.textMuted} numberOfLines={subtitleLines}>
            {subtitle}
          </AppText>
        ) : (
          subtitle || null
        )}
      </View>
      {action}
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.md },
  texts: { flex: 1, gap: spacing.xs },
  besideButton: { paddingTop: spacing.xs },
  title: { fontWeight: '700', letterSpacing: -0.4 },
});
