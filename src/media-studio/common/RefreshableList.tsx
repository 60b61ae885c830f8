import { useRef, type ComponentRef } from 'react';
import { StyleSheet, type ScrollView, type ScrollViewProps } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { spacing } from '@/theme/scales';
import { KeyboardScrollView } from '@/ui/keyboard/KeyboardScrollView';
import { useContentColumn } from '@/ui/layout/ContentColumn';
import { ScrolledPageContext } from '@/ui/layout/ScrolledIntoView';
import { ScrollFade } from '@/ui/layout/ScrollFade';
import { PullToRefresh, type RefreshProps } from '@/ui/list/PullToRefresh';

type Props = RefreshProps & Pick<ScrollViewProps, 'children' | 'contentContainerStyle'>;

/** The scrolling part of a screen. It has the page's margin inside it, where shadows and focus rings need the room. */
export function RefreshableList({ onRefresh, contentContainerStyle, children }: Props) {
  const { bottom } = useSafeAreaInsets();
  const page = useRef<ComponentRef<typeof ScrollView>>(null);
  return (
    <>
      <ScrollFade />
      <KeyboardScrollView
        ref={page}
        keyboardShouldPersistTaps="handled"
        refreshControl={<PullToRefresh onRefresh={onRefresh} />}
        contentContainerStyle={[
          useContentColumn(),
          styles.content,
          { paddingBottom: spacing.lg + bottom },
          contentContainerStyle,
        ]}
      >
        <ScrolledPageContext value={page}>{children}</ScrolledPageContext>
      </KeyboardScrollView>
    </>
  );
}

const styles = StyleSheet.create({
  content: { gap: spacing.sm, paddingTop: spacing.xs, paddingHorizontal: spacing.lg },
});

/** For a screen whose `RefreshableList` runs to its edges: the page gives up its margin, and its `top` keeps it. */
export const listPageStyles = StyleSheet.create({
  page: { gap: 0, paddingHorizontal: 0, paddingBottom: 0, paddingTop: spacing.sm },
  top: { paddingHorizontal: spacing.lg, paddingBottom: spacing.sm },
});
