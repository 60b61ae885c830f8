import { ScrollView } from 'react-native';
import type { ZoomContent } from './ZoomBox';
import { MAX_SCALE } from './zoomRules';

/** On iOS a scroll view zooms by itself. */
export function ZoomBox({ children }: { children: ZoomContent }) {
  return (
    <ScrollView
      minimumZoomScale={1}
      maximumZoomScale={MAX_SCALE}
      bouncesZoom
      centerContent
      alwaysBounceVertical={false}
      scrollsToTop={false}
      showsHorizontalScrollIndicator={false}
      showsVerticalScrollIndicator={false}
    >
      {children(true)}
    </ScrollView>
  );
}
