import { useState } from 'react';
import { useWindowDimensions, type LayoutChangeEvent } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useTheme } from '@/theme/useAppTheme';
import {
  AUTH_ENTRY_TOP_ROW_MIN_HEIGHT,
  getAuthEntryCtaWidth,
  getCtaBottomGutter,
  type WindowMeasures,
} from './authEntryLayout';

/** Returns the measurements that a signed-out screen is laid out from. Pass `pageLayout` to its `AuthEntryPage`. */
export function useAuthEntryWindow() {
  const { width, height } = useWindowDimensions();
  const insets = useSafeAreaInsets();
  const ae = useTheme().colors.authEntry;
  const [topRowHeight, setTopRowHeight] = useState(0);
  const [fillHeight, setFillHeight] = useState(0);

  const measures: WindowMeasures = {
    ae,
    ctaBottomGutter: getCtaBottomGutter(height, insets.bottom),
    // A browser renders before it reports sizes: without the guess, the screen would jump in its second frame.
    fillHeight: fillHeight || height - insets.top - AUTH_ENTRY_TOP_ROW_MIN_HEIGHT,
    insetsTop: insets.top,
    topRowHeight,
    windowHeight: height,
  };
  const pageLayout = {
    onTopRowLayout: ({ nativeEvent }: LayoutChangeEvent) => setTopRowHeight(nativeEvent.layout.height),
    onFillLayout: ({ nativeEvent }: LayoutChangeEvent) => setFillHeight(nativeEvent.layout.height),
  };
  return { measures, insetsBottom: insets.bottom, ctaWidth: getAuthEntryCtaWidth(width), pageLayout };
}
