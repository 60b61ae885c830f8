import type { ReactNode } from 'react';
import { ScrollView } from 'react-native';
import { MAX_SCALE } from './zoomRules';

/** On iOS a scroll view zooms by itself. */
export function ZoomBox({ children }: { children: ReactNode }) {
  return (
    <ScrollView
      minimumZoomScale={1}
      maximumZoomScale={MAX_SCALE}
      bouncesZoom
      centerContent
      alwaysBounceVertical={false}
      showsHorizontalScrollIndicator={false}
      showsVerticalScrollIndicator={false}
    >
      {children}
    </ScrollView>
  );
}
