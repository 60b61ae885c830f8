import type { ReactNode } from 'react';
import { KeyboardAvoidingView, Platform, StyleSheet } from 'react-native';

/**
 * Ends a page's scroll area above Android's keyboard: an edge-to-edge window isn't resized for it. On iOS the area's
 * `automaticallyAdjustKeyboardInsets` does that, and a browser makes room by itself.
 */
export function KeyboardRoom({ children }: { children: ReactNode }): ReactNode {
  if (Platform.OS !== 'android') return children;
  return (
    <KeyboardAvoidingView behavior="padding" style={styles.fill}>
      {children}
    </KeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
