import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { fontScaleRemountKey, useFontScale } from '@/ui/text/fontScale';

/** Texts that are already laid out keep their old measures when the system font size changes, so all is built anew. */
export function FontScaleBoundary({ children }: { children: ReactNode }) {
  return (
    <View key={fontScaleRemountKey(useFontScale())} style={styles.fill}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
