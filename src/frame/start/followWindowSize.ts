import { Dimensions, type LayoutChangeEvent, type LayoutRectangle } from 'react-native';
import { appState } from '@/platform/appState/appState';

let size: LayoutRectangle | undefined;

function updateWindowSize(): void {
  const window = Dimensions.get('window');
  if (!size || (size.width === window.width && size.height === window.height)) return;
  // When an iPad's app is left, the system turns its window for pictures of it, and the screens would be built anew.
  if (appState.current() !== 'active') return;
  Dimensions.set({ window: { ...window, width: size.width, height: size.height } });
}

appState.subscribe(updateWindowSize);

/**
 * The `onLayout` of the app's root on iOS. There, React Native looks for the app's window before there is one, and so
 * never hears that it is resized, as on an iPad or by unfolding. What asks for the window's size would go by the old one
 * until the app is left and comes back. The new size has to count at once: the sheets' library asks for it in an
 * `onLayout` that follows this one.
 */
export function followWindowSize({ nativeEvent }: LayoutChangeEvent): void {
  size = nativeEvent.layout;
  updateWindowSize();
}
