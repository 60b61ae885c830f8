import { useState, type ReactNode } from 'react';
import { View } from 'react-native';
import { GestureDetector, usePanGesture, usePinchGesture, useSimultaneousGestures } from 'react-native-gesture-handler';
import { NOT_ZOOMED, panBy, zoomBy } from './zoomRules';

/** Lets the user pinch into its content and drag it around. This is Android's form; iOS and browsers have their own. */
export function ZoomBox({ children }: { children: ReactNode }) {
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
    onUpdate: ({ changeX, changeY }) => setZoom((held) => panBy(held, { x: changeX, y: changeY }, box)),
  });

  return (
    <GestureDetector gesture={useSimultaneousGestures(pinch, pan)}>
      <View collapsable={false} onLayout={({ nativeEvent }) => setBox(nativeEvent.layout)}>
        <View style={{ transform: [{ translateX: zoom.x }, { translateY: zoom.y }, { scale: zoom.scale }] }}>
          {children}
        </View>
      </View>
    </GestureDetector>
  );
}
