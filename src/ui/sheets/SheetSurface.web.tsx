import { useImperativeHandle, useRef, useState, type CSSProperties } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useTheme } from '@/theme/useAppTheme';
import { Backdrop } from '@/ui/overlay/Backdrop';
import { OverlayPortal } from '@/ui/overlay/OverlayPortal.web';
import { useExitDelay } from '@/ui/overlay/useExitDelay';
import { resolveSheetRelease, SHEET_BACKDROP_OPACITY, sheetAutoContentPadding, snapPointHeight } from './sheetGeometry';
import { SheetHandle } from './SheetHandle.web';
import type { SheetSurfaceProps } from './sheetTypes';
import { SheetDragContext } from './useSheetDrag.web';
import { useSheetStack } from './useSheetStack.web';

const SLIDE_MS = 200;
const SLIDE = `${SLIDE_MS}ms cubic-bezier(0.2, 0.8, 0.3, 1)`;

/** The browser's own sheet: the device's library knows nothing of focus, Escape or a mouse that selects text. */
export function SheetSurface({
  leaving: closedByOwner,
  onDismissed,
  snapPoints,
  initialSnapIndex,
  maxHeight,
  topInset,
  bottomInset,
  sideMargin,
  enablePanDownToClose,
  stackBehavior,
  backgroundStyle,
  accessibilityLabel,
  titleId,
  backdropAccessibilityLabel,
  ref,
  children,
}: SheetSurfaceProps) {
  const { colors } = useTheme();
  const availableHeight = useWindowDimensions().height - topInset;
  const panel = useRef<HTMLDivElement>(null);

  const [closedByUser, setClosedByUser] = useState(false);
  const close = () => setClosedByUser(true);
  const leaving = closedByOwner || closedByUser;
  useExitDelay(leaving, SLIDE_MS, onDismissed);
  const away = useSheetStack(!leaving, stackBehavior === 'switch') || leaving;

  // A new starting point moves a sheet that is already shown.
  const [snap, setSnap] = useState({ start: initialSnapIndex, index: initialSnapIndex });
  if (snap.start !== initialSnapIndex) setSnap({ start: initialSnapIndex, index: initialSnapIndex });
  const snapToIndex = (index: number) => setSnap((current) => ({ ...current, index }));
  useImperativeHandle(ref, () => ({ snapToIndex }), []);

  const stops = snapPoints?.map((point) => Math.min(snapPointHeight(point, availableHeight), maxHeight));
  const restingHeight = stops && (stops[snap.index] ?? stops.at(-1));
  const [pulledDown, setPulledDown] = useState(0);

  const release = (distance: number) => {
    const height = restingHeight ?? panel.current?.offsetHeight ?? 0;
    const target = resolveSheetRelease(stops ?? [height], height - distance, enablePanDownToClose);
    setPulledDown(0);
    if (target === 'close') close();
    else snapToIndex(target);
  };

  const drag = { onDrag: setPulledDown, onRelease: release };

  return (
    <OverlayPortal leaving={leaving} onEscape={close}>
      <div style={{ ...dimmer, opacity: away ? 0 : SHEET_BACKDROP_OPACITY }}>
        <Backdrop
          accessibilityLabel={backdropAccessibilityLabel}
          onPress={close}
          style={{ backgroundColor: colors.overlay }}
        />
      </div>
      <div
        ref={panel}
        role="dialog"
        aria-label={accessibilityLabel}
        aria-labelledby={titleId}
        tabIndex={-1}
        style={{
          ...sheet,
          margin: `auto ${sideMargin}px 0`,
          maxHeight,
          // Dragging up makes the sheet taller, and dragging down slides it away.
          height: restingHeight && restingHeight - Math.min(pulledDown, 0),
          transform: `translateY(${away ? '100%' : `${Math.max(pulledDown, 0)}px`})`,
          transition: pulledDown === 0 ? `transform ${SLIDE}, height ${SLIDE}` : 'none',
        }}
      >
        <View style={[StyleSheet.absoluteFill, backgroundStyle]} />
        <SheetHandle
          {...drag}
          onStep={stops && stops.length > 1 ? () => snapToIndex((snap.index + 1) % stops.length) : undefined}
        />
        <SheetDragContext value={drag}>
          {stops ? (
            <View style={styles.fill}>{children}</View>
          ) : (
            <ScrollView
              keyboardShouldPersistTaps="handled"
              contentContainerStyle={sheetAutoContentPadding(bottomInset)}
            >
              {children}
            </ScrollView>
          )}
        </SheetDragContext>
      </div>
    </OverlayPortal>
  );
}

const dimmer: CSSProperties = {
  position: 'absolute',
  inset: 0,
  animation: `fade-in ${SLIDE}`,
  transition: `opacity ${SLIDE}`,
};

const sheet: CSSProperties = {
  position: 'relative',
  minHeight: 0,
  display: 'flex',
  flexDirection: 'column',
  animation: `slide-up ${SLIDE}`,
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
