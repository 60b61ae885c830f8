import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { spacing } from '@/theme/scales';
import { CapitalsHeading } from '@/ui/text/CapitalsHeading';

export function ToolsSection({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View style={styles.section}>
      <CapitalsHeading title={title} />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ section: { gap: spacing.sm } });
