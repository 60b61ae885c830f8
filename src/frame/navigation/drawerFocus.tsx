import { useEffect, useState, type ReactNode } from 'react';
import { AccessibilityInfo, Keyboard, StyleSheet, View } from 'react-native';
import { InsetsBesideSidebar } from './InsetsBesideSidebar';
import { useDrawerDoubleTapGuard } from './useDrawerDoubleTapGuard';

// On a device the drawer itself keeps the focus on its open side, and follows a swipe.

export type DrawerSideProps = { children: ReactNode };

export type DrawerPanelProps = DrawerSideProps & { onSwipeShut: () => void };

/**
 * Beside a fixed sidebar the keyboard may be up. Its lists would take the first tap to hide it, and the row under the
 * finger wouldn't open.
 */
function hideKeyboard(): boolean {
  Keyboard.dismiss();
  return false;
}

export function DrawerPanel({ children, onSwipeShut }: DrawerPanelProps) {
  useDrawerDoubleTapGuard();
  return (
    <View
      collapsable={false}
      onAccessibilityEscape={onSwipeShut}
      onStartShouldSetResponderCapture={hideKeyboard}
      style={styles.panel}
    >
      {children}
    </View>
  );
}

/**
 * For a screen reader the drawer pushes the screen aside, and with it the button over the screen that closes the drawer.
 * If the drawer covered that button, VoiceOver would press the drawer in its place, and TalkBack would find the button
 * under each text that a finger explores.
 */
export function useDrawerType(): 'front' | 'slide' {
  const [hasScreenReader, setHasScreenReader] = useState(false);
  useEffect(() => {
    const subscription = AccessibilityInfo.addEventListener('screenReaderChanged', setHasScreenReader);
    void AccessibilityInfo.isScreenReaderEnabled().then(setHasScreenReader);
    return () => subscription.remove();
  }, []);
  return hasScreenReader ? 'slide' : 'front';
}

export function DrawerScene({ children }: DrawerSideProps) {
  return <InsetsBesideSidebar>{children}</InsetsBesideSidebar>;
}

const styles = StyleSheet.create({ panel: { flex: 1 } });
