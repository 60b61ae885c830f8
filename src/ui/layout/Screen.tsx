import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { fontSizes, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';
import { ScreenFrame } from './ScreenFrame';
import { ScreenHeader } from './ScreenHeader';

type HeadingProps = {
  title?: string;
  /** Not shown under a fixed header. */
  subtitle?: string;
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
    <ScreenFrame {...frame} scroll={scroll} insetVertically={!underStackHeader}>
      <LargeHeading title={title} subtitle={subtitle} leading={leading} action={action} />
      {children}
    </ScreenFrame>
  );
}

/** A screen whose list scrolls by itself puts this at the top of that list. */
export function LargeHeading({ title, subtitle, leading, action }: HeadingProps) {
  const { colors } = useTheme();
  if (!title && !subtitle && !leading && !action) return null;
  return (
    <View style={styles.heading}>
      {leading}
      <View style={styles.texts}>
        {title ? (
          <AppText variant="title" role="heading" style={styles.title}>
            {title}
          </AppText>
        ) : null}
        {subtitle ? (
          <AppText variant="caption" color={colors.textMuted}>
            {subtitle}
          </AppText>
        ) : null}
      </View>
      {action}
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.md },
  texts: { flex: 1, gap: spacing.xs },
  title: { fontSize: fontSizes.largeTitle, fontWeight: '700', letterSpacing: -0.4 },
});
