import { BottomSheetModalProvider } from '@gorhom/bottom-sheet';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useIsAnySheetOpen } from './openSheetCount';

/** Where all sheets are presented. On a device their content sees only the providers above this host. */
export function SheetHost({ children }: { children: ReactNode }) {
  // A sheet is an ordinary sibling view, so a screen reader would still reach the screen behind it.
  const isCovered = useIsAnySheetOpen();
  return (
    <BottomSheetModalProvider>
      <View aria-hidden={isCovered} collapsable={false} style={styles.fill}>
        {children}
      </View>
    </BottomSheetModalProvider>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
