import { useRef, type ComponentRef, type ReactNode } from 'react';
import { StyleSheet, View, type ScrollView, type StyleProp, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { KeyboardScrollView } from '@/ui/keyboard/KeyboardScrollView';
import { ContentMaxWidth } from './ContentColumn';
import { ScrolledPageContext } from './ScrolledIntoView';
import { ScrollFade } from './ScrollFade';
import { useIsWideLayout } from './useLayoutMode';

type Props = {
  /** Rendered above the content; it doesn't scroll. */
  header?: ReactNode;
  /** Keep clear of the top inset, which nothing above does. */
  insetTop?: boolean;
  /**
   * False for content that scrolls by itself, which then centres its parts with `ContentColumn`. It scrolls on under the
   * bottom inset and ends above it.
   */
  scroll: boolean;
  showsScrollIndicator?: boolean;
  maxContentWidth?: number;
  contentStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** What `Screen` and `LeafScreen` share: the page, its insets and the content column. */
export function ScreenFrame({
  header,
  insetTop = false,
  scroll,
  showsScrollIndicator = true,
  maxContentWidth,
  contentStyle,
  children,
}: Props) {
  const { colors } = useTheme();
  const insets = useSafeAreaInsets();
  const page = useRef<ComponentRef<typeof ScrollView>>(null);
  const maxWidth = useIsWideLayout() ? maxContentWidth : undefined;
  const column = <View style={[styles.column, scroll ? { maxWidth } : styles.fill, contentStyle]}>{children}</View>;

  return (
    <View
      style={[
        styles.fill,
        { backgroundColor: colors.backgroundAlt, paddingLeft: insets.left, paddingRight: insets.right },
        insetTop && { paddingTop: insets.top },
      ]}
    >
      {header}
      {scroll && !insetTop && <ScrollFade />}
      {scroll ? (
        <KeyboardScrollView
          ref={page}
          keyboardShouldPersistTaps="handled"
          showsVerticalScrollIndicator={showsScrollIndicator}
          contentContainerStyle={[styles.scrollContent, { paddingBottom: insets.bottom }]}
        >
          <ScrolledPageContext value={page}>{column}</ScrolledPageContext>
        </KeyboardScrollView>
      ) : (
        <ContentMaxWidth value={maxWidth}>{column}</ContentMaxWidth>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  scrollContent: { flexGrow: 1 },
  column: { flexGrow: 1, width: '100%', alignSelf: 'center', gap: spacing.md, padding: spacing.lg },
});
