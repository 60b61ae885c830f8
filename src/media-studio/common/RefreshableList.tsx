import { StyleSheet, type ScrollViewProps } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { spacing } from '@/theme/scales';
import { KeyboardScrollView } from '@/ui/keyboard/KeyboardScrollView';
import { PullToRefresh, type RefreshProps } from '@/ui/list/PullToRefresh';

type Props = RefreshProps & Pick<ScrollViewProps, 'children' | 'contentContainerStyle'>;

/** The scrolling part of a screen. It has the page's margin inside it, where shadows and focus rings need the room. */
export function RefreshableList({ onRefresh, contentContainerStyle, children }: Props) {
  const { bottom } = useSafeAreaInsets();
  return (
    <KeyboardScrollView
      keyboardShouldPersistTaps="handled"
      refreshControl={<PullToRefresh onRefresh={onRefresh} />}
      contentContainerStyle={[styles.content, { paddingBottom: spacing.lg + bottom }, contentContainerStyle]}
    >
      {children}
    </KeyboardScrollView>
  );
}

const styles = StyleSheet.create({
  content: { gap: spacing.sm, paddingTop: spacing.xs, paddingHorizontal: spacing.lg },
});

/** For a screen whose `RefreshableList` runs to its edges: the page gives up its margin, and `fixed` parts keep it. */
export const listPageStyles = StyleSheet.create({
  page: { paddingHorizontal: 0, paddingBottom: 0, paddingTop: spacing.sm },
  fixed: { marginHorizontal: spacing.lg },
});
