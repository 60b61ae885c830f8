import { createContext, use, useRef, type ComponentRef, type ReactNode } from 'react';
import { useWindowDimensions, View, type StyleProp, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { spacing } from '@/theme/scales';

/** Scrolls the surrounding page down by a distance. */
export const ScrollPageByContext = createContext<(distance: number) => void>(() => {});

/** Scrolls the page just far enough to show its children, whenever they appear below the window's edge. */
export function ScrolledIntoView({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  const scrollPageBy = use(ScrollPageByContext);
  const visibleBottom = useWindowDimensions().height - useSafeAreaInsets().bottom - spacing.md;
  const view = useRef<ComponentRef<typeof View>>(null);

  function reveal() {
    view.current?.measureInWindow((_left, top, _width, height) => {
      if (top + height > visibleBottom) scrollPageBy(top + height - visibleBottom);
    });
  }

  return (
    <View ref={view} onLayout={reveal} style={style}>
      {children}
    </View>
  );
}
