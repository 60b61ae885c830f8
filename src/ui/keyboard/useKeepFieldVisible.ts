import { useRef, type ComponentRef, type RefObject } from 'react';
import { TextInput, type ScrollView, type ScrollViewProps } from 'react-native';
import { spacing } from '@/theme/scales';

/** Above the field, for its label. */
const MARGIN = spacing.xl;

/**
 * Props for a scroll view that shrinks for the keyboard, as in dialogs and sheets. Whenever its height or its content
 * changes, the field with the focus is scrolled into sight, with as much of what follows it as there is room for.
 */
export function useKeepFieldVisible(
  scrollView: RefObject<ComponentRef<typeof ScrollView> | null>,
): Pick<ScrollViewProps, 'onLayout' | 'onContentSizeChange'> {
  const heights = useRef({ view: 0, content: 0 });
  const showField = (changed: Partial<typeof heights.current>) => {
    Object.assign(heights.current, changed);
    const content = scrollView.current?.getInnerViewRef();
    if (!content) return;
    const scrollTo = (_left: number, top: number) => {
      const end = heights.current.content - heights.current.view;
      scrollView.current?.scrollTo({ y: Math.max(0, Math.min(top - MARGIN, end)), animated: false });
    };
    // The field may be elsewhere on the screen, which isn't an error.
    TextInput.State.currentlyFocusedInput()?.measureLayout(content, scrollTo, () => {});
  };
  return {
    onLayout: ({ nativeEvent }) => showField({ view: nativeEvent.layout.height }),
    onContentSizeChange: (_width, height) => showField({ content: height }),
  };
}
