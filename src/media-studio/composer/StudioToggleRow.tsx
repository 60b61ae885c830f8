import { StyleSheet, View } from 'react-native';
import { spacing } from '@/theme/scales';
import { AppSwitch } from '@/ui/inputs/AppSwitch';
import { AppText } from '@/ui/text/AppText';

type Props = { label: string; value: boolean; onValueChange: (value: boolean) => void };

/** The switch carries the row's name, so the row is one stop for a screen reader. */
export function StudioToggleRow({ label, ...toggle }: Props) {
  return (
    <View style={styles.row}>
      <AppText aria-hidden style={styles.label}>
        {label}
      </AppText>
      <AppSwitch {...toggle} accessibilityLabel={label} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 40, flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  label: { flex: 1 },
});
