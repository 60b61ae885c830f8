import { Children, isValidElement, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { radius } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { SETTING_ROW_DIVIDER_INSET_LEFT, SETTINGS_GROUP_PADDING } from './settingRowLayout';

type Props = {
  children: ReactNode;
  /** 0 for rows without an icon. */
  dividerInset?: number;
};

const ICON_INSET = SETTING_ROW_DIVIDER_INSET_LEFT - SETTINGS_GROUP_PADDING;

/** Rows on a card, with dividers between them. A row hidden by a condition leaves no gap. */
export function SettingsGroup({ children, dividerInset = ICON_INSET }: Props) {
  const { colors } = useTheme();
  const rows = Children.toArray(children).filter((row) => row !== '');
  return (
    <View style={[styles.group, { backgroundColor: colors.card }]}>
      {rows.map((row, index) => (
        <View key={isValidElement(row) ? row.key : index} style={styles.row}>
          {index > 0 && (
            <View
              testID="settings-divider"
              style={[styles.divider, { backgroundColor: colors.border, marginLeft: dividerInset }]}
            />
          )}
          {row}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  group: { borderRadius: radius.md },
  row: { paddingHorizontal: SETTINGS_GROUP_PADDING },
  divider: { height: StyleSheet.hairlineWidth },
});
