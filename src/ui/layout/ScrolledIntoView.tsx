import { createContext, use, useRef, type ComponentRef, type ReactNode, type RefObject } from 'react';
import { View, type LayoutChangeEvent, type ScrollView, type StyleProp, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { spacing } from '@/theme/scales';
import { windowAboveKeyboard } from '@/ui/keyboard/windowAboveKeyboard';
import { scrollDistance, type Span } from './scrollDistance';

/** The scroll view that a page is in. */
export const ScrolledPageContext = createContext<RefObject<ComponentRef<typeof ScrollView> | null> | null>(null);

const spanInWindow = (view: Pick<ComponentRef<typeof View>, 'measureInWindow'>) =>
  new Promise<Span>((resolve) =>
    view.measureInWindow((_left, top, _width, height) => resolve({ top, bottom: top + height })),
  );

/**
 * Scrolls the page just far enough to show its children when they appear or grow. Whatever else moves them, such as
 * typing above them or turning the device, leaves the page where the reader has it.
 */
export function ScrolledIntoView({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  const page = use(ScrolledPageContext);
  const insets = useSafeAreaInsets();
  const view = useRef<ComponentRef<typeof View>>(null);
  const size = useRef({ width: 0, height: 0 });

  async function reveal() {
    const content = page?.current?.getInnerViewRef();
    if (!page?.current || !content || !view.current) return;
    // The place of the content tells how far the page is scrolled. A phone reports too few scroll events for that.
    const [part, frame, whole] = await Promise.all([view.current, page.current, content].map(spanInWindow));
    const inSight = windowAboveKeyboard();
    const room = {
      top: Math.max(frame!.top, inSight.top) + spacing.md,
      bottom: Math.min(frame!.bottom - insets.bottom, inSight.bottom) - spacing.md,
    };
    const distance = scrollDistance(part!, room);
    if (distance !== 0) page.current?.scrollTo({ y: frame!.top - whole!.top + distance });
  }

  function followSize({ nativeEvent }: LayoutChangeEvent) {
    const { width, height } = nativeEvent.layout;
    // A browser reports a screen that another one covers as empty.
    if (height === 0) return;
    const last = size.current;
    size.current = { width, height };
    if (last.height === 0 || (last.width === width && last.height < height)) void reveal();
  }

  return (
    <View ref={view} onLayout={followSize} style={style}>
      {children}
    </View>
  );
}
