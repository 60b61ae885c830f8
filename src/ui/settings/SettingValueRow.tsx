import { StyleSheet, View } from 'react-native';
import { useTheme } from '@/theme/useAppTheme';
import type { IconComponent } from '@/ui/icons';
import { AppText } from '@/ui/text/AppText';
import { SettingIcon } from './SettingIcon';
import { settingRowStyles } from './settingRowLayout';

type Props = { icon?: IconComponent; label: string; detail?: string; value: string };

/** A row that only reports. */
export function SettingValueRow({ icon, label, detail, value }: Props) {
  const { colors } = useTheme();
  return (
    <View accessible style={settingRowStyles.row}>
      {icon && (
        <View style={settingRowStyles.icon}>
          <SettingIcon icon={icon} />
        </View>
      )}
      <View style={settingRowStyles.label}>
        <AppText>{label}</AppText>
        {detail ? (
          <AppText variant="caption" color={colors.textMuted}>
            {detail}
          </AppText>
        ) : null}
      </View>
      <AppText variant="value" color={colors.textMuted} style={styles.value}>
        {value}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({ value: { maxWidth: '45%', textAlign: 'right' } });
