import {
  BottomSheetBackdrop,
  BottomSheetHandle,
  BottomSheetModal,
  type BottomSheetBackdropProps,
  type BottomSheetBackgroundProps,
  type BottomSheetHandleProps,
} from '@gorhom/bottom-sheet';
import { useCallback, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { BackHandler, Dimensions, Keyboard, Platform, StyleSheet, View } from 'react-native';
import { isPad } from '@/platform/system/isPad';
import { useTheme } from '@/theme/useAppTheme';
import { Backdrop } from '@/ui/overlay/Backdrop';
import { useCountAsOpenSheet } from './openSheetCount';
import { SheetScrollView } from './sheetContent';
import {
  DRAG_IS_SIDEWAYS_AT,
  DRAG_STARTS_AT,
  SHEET_BACKDROP_OPACITY,
  SHEET_HANDLE_SIZE,
  sheetAutoContentPadding,
} from './sheetGeometry';
import type { SheetSurfaceProps } from './sheetTypes';

/** A screen reader would take the library's views for a slider, a button and one element that holds the whole sheet. */
const SILENT = { accessible: false, accessibilityRole: null, accessibilityLabel: null, accessibilityHint: null };

function SheetBackground({ style, pointerEvents }: BottomSheetBackgroundProps) {
  return <View pointerEvents={pointerEvents} style={style} />;
}

function SheetHandle(props: BottomSheetHandleProps) {
  return <BottomSheetHandle {...props} {...SILENT} />;
}

export function SheetSurface({
  leaving,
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
  useCountAsOpenSheet();
  const modal = useRef<BottomSheetModal>(null);
  const isAuto = snapPoints === undefined;
  const dismiss = () => modal.current?.dismiss();
  useImperativeHandle(ref, () => ({ snapToIndex: (index) => modal.current?.snapToIndex(index) }), []);

  // The keyboard is dismissed, because the sheet only avoids it for its own fields and would open behind it.
  useEffect(() => Keyboard.dismiss(), []);

  // The library presents a frame late and loses a dismissal that comes before the sheet has begun to move.
  const [moving, setMoving] = useState(false);
  const markMoving = useCallback(() => setMoving(true), []);
  useEffect(() => {
    // To make room for the keyboard, the library reads the screen's height as a sheet opens. An iPad's window may be
    // lower. When only the window's size is set, React Native takes it for the screen's, too.
    if (isPad) Dimensions.set({ window: Dimensions.get('window') });
    modal.current?.present();
  }, []);
  useEffect(() => {
    if (leaving && moving) modal.current?.dismiss();
  }, [leaving, moving]);

  // Owners reset their view as they close the sheet. A new stop at that moment would cancel the dismissal.
  const [snapIndex, setSnapIndex] = useState(initialSnapIndex);
  if (!leaving && snapIndex !== initialSnapIndex) setSnapIndex(initialSnapIndex);
  useEffect(() => modal.current?.snapToIndex(snapIndex), [snapIndex, isAuto]);

  // The library also reports a dismissal after the owner has unmounted, and may keep an earlier handler.
  const report = useRef<(() => void) | null>(null);
  useLayoutEffect(() => {
    report.current = onDismissed;
    return () => {
      report.current = null;
    };
  }, [onDismissed]);
  const reportDismissal = useCallback(() => report.current?.(), []);

  // The listener that was added last is asked first, so the back action closes the topmost sheet.
  useEffect(() => {
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
      modal.current?.dismiss();
      return true;
    });
    return () => subscription.remove();
  }, []);

  const renderBackdrop = useCallback(
    (props: BottomSheetBackdropProps) => (
      <BottomSheetBackdrop
        {...props}
        appearsOnIndex={0}
        disappearsOnIndex={-1}
        opacity={SHEET_BACKDROP_OPACITY}
        pressBehavior="none"
        {...SILENT}
        style={[props.style, { backgroundColor: colors.overlay }]}
      >
        <Backdrop accessibilityLabel={backdropAccessibilityLabel} onPress={() => modal.current?.dismiss()} />
      </BottomSheetBackdrop>
    ),
    [backdropAccessibilityLabel, colors.overlay],
  );

  const dialog = (
    <View
      role="dialog"
      aria-label={accessibilityLabel}
      aria-labelledby={titleId}
      onAccessibilityEscape={dismiss}
      // An iPhone must keep this view, for the escape gesture. Android must not: it would read all texts in it as one.
      collapsable={Platform.OS === 'android'}
      style={!isAuto && styles.fill}
    >
      {children}
    </View>
  );

  return (
    <BottomSheetModal
      ref={modal}
      {...SILENT}
      index={snapIndex}
      snapPoints={snapPoints}
      enableDynamicSizing={isAuto}
      maxDynamicContentSize={maxHeight}
      topInset={topInset}
      enablePanDownToClose={enablePanDownToClose}
      stackBehavior={stackBehavior}
      keyboardBehavior="interactive"
      keyboardBlurBehavior="restore"
      // An edge-to-edge window isn't resized for the keyboard, so the sheet has to rise by itself.
      android_keyboardInputMode="adjustPan"
      activeOffsetY={DRAG_STARTS_AT}
      failOffsetX={DRAG_IS_SIDEWAYS_AT}
      style={{ marginHorizontal: sideMargin }}
      backgroundStyle={backgroundStyle}
      handleIndicatorStyle={{ ...SHEET_HANDLE_SIZE, backgroundColor: colors.border }}
      backgroundComponent={SheetBackground}
      handleComponent={SheetHandle}
      backdropComponent={renderBackdrop}
      onAnimate={markMoving}
      onChange={markMoving}
      onDismiss={reportDismissal}
    >
      {isAuto ? (
        <SheetScrollView
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={sheetAutoContentPadding(bottomInset)}
        >
          {dialog}
        </SheetScrollView>
      ) : (
        dialog
      )}
    </BottomSheetModal>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
