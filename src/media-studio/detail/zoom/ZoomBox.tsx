import { useState, type ReactNode } from 'react';
import { View } from 'react-native';
import { GestureDetector, usePanGesture, usePinchGesture, useSimultaneousGestures } from 'react-native-gesture-handler';
import { NOT_ZOOMED, panBy, zoomBy } from './zoomRules';

/** Renders the picture, with all its pixels or only with those that its view has room for. */
export type ZoomContent = (hasAllPixels: boolean) => ReactNode;

/** Lets the user pinch into its content and drag it around. This is Android's form; iOS and browsers have their own. */
export function ZoomBox({ children }: { children: ZoomContent }) {
  const [zoom, setZoom] = useState(NOT_ZOOMED);
  const [box, setBox] = useState({ width: 0, height: 0 });
  const pinch = usePinchGesture({
    runOnJS: true,
    onUpdate: ({ scaleChange, focalX, focalY }) =>
      setZoom((held) => zoomBy(held, scaleChange, box, { x: focalX, y: focalY })),
  });
  const pan = usePanGesture({
    runOnJS: true,
    // Until the picture is zoomed, a drag on it scrolls the page.
    enabled: zoom.scale > 1,
    // By default the last finger counts alone, and the picture would slide away while two of them pinch.
    averageTouches: true,
    onUpdate: ({ changeX, changeY }) => setZoom((held) => panBy(held, { x: changeX, y: changeY }, box)),
  });

  return (
    <GestureDetector gesture={useSimultaneousGestures(pinch, pan)}>
      <View collapsable={false} onLayout={({ nativeEvent }) => setBox(nativeEvent.layout)}>
        <View style={{ transform: [{ translateX: zoom.x }, { translateY: zoom.y }, { scale: zoom.scale }] }}>
          {/* A large picture with all its pixels takes up to 64 MB, and Android draws it coarsely where it is small. */}
          {children(zoom.scale > 1)}
        </View>
      </View>
    </GestureDetector>
  );
}
