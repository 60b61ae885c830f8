import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { spacing } from '@/theme/scales';
import { SettingsSectionHeader } from '@/ui/settings/SettingsSectionHeader';

type Props = { title: string; testID?: string; children: ReactNode };

/** A heading with its content. Without the screen's gap between them, the heading is nearest to what it names. */
export function SettingsSection({ title, testID, children }: Props) {
  return (
    <View testID={testID}>
      <SettingsSectionHeader title={title} />
      <View style={styles.content}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({ content: { gap: spacing.md } });
