import { useRef, type ComponentRef, type ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { useKeepFieldVisible } from '@/ui/keyboard/useKeepFieldVisible';
import { AppText } from '@/ui/text/AppText';
import { DEFAULT_LINE_HEIGHT_RATIO, resolveLineHeight, variantFontSize } from '@/ui/text/typography';

type Props = {
  title: string;
  message?: string;
  children?: ReactNode;
  buttons?: ReactNode;
  /** The buttons scroll with the content, which leaves a text field in it the little room above a keyboard. */
  scrollsButtons?: boolean;
};

/** The card of a short dialog in a `CenteredModal`. A long text scrolls; the buttons stay in sight. */
export function DialogCard({ title, message, children, buttons, scrollsButtons = false }: Props) {
  const { colors } = useTheme();
  const scrollView = useRef<ComponentRef<typeof ScrollView>>(null);
  return (
    <View style={[styles.card, { backgroundColor: colors.card, borderColor: colors.border }]}>
      <ScrollView
        ref={scrollView}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.body}
        {...useKeepFieldVisible(scrollView)}
      >
        <AppText variant="screenTitle" role="heading" color={colors.textStrong}>
          {title}
        </AppText>
        {message ? (
          <AppText color={colors.textMuted} style={styles.message}>
            {message}
          </AppText>
        ) : null}
        {children}
        {scrollsButtons && <View style={styles.buttons}>{buttons}</View>}
      </ScrollView>
      {buttons && !scrollsButtons ? (
        <View style={styles.fixedButtons}>
          <View style={styles.buttons}>{buttons}</View>
        </View>
      ) : null}
    </View>
  );
}

const PADDING = 20;

const styles = StyleSheet.create({
  card: {
    width: '100%',
    maxWidth: 420,
    flexShrink: 1,
    alignSelf: 'center',
    borderRadius: radius.xl,
    borderWidth: StyleSheet.hairlineWidth,
  },
  body: { gap: spacing.md, padding: PADDING },
  message: { fontWeight: '400', lineHeight: resolveLineHeight(variantFontSize('body'), DEFAULT_LINE_HEIGHT_RATIO) },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  fixedButtons: { padding: PADDING, paddingTop: 0 },
});
