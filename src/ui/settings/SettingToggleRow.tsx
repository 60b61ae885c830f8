import type { ReactNode } from 'react';
import { View } from 'react-native';
import { AppSwitch } from '@/ui/inputs/AppSwitch';
import { AppText } from '@/ui/text/AppText';
import { settingRowStyles } from './settingRowLayout';

type Props = {
  /** Sized `SETTING_ROW_ICON_SIZE`. */
  icon?: ReactNode;
  label: string;
  labelLines?: number;
  accessibilityLabel?: string;
  value: boolean;
  onValueChange: (value: boolean) => void;
  disabled?: boolean;
};

/** Only the switch toggles. It carries the row's name, so the row is one stop for a screen reader. */
export function SettingToggleRow({ icon, label, labelLines, accessibilityLabel = label, ...toggle }: Props) {
  return (
    <View style={settingRowStyles.row}>
      {icon ? <View style={settingRowStyles.icon}>{icon}</View> : null}
      <AppText aria-hidden={accessibilityLabel === label} numberOfLines={labelLines} style={settingRowStyles.label}>
        {label}
      </AppText>
      <AppSwitch {...toggle} accessibilityLabel={accessibilityLabel} />
    </View>
  );
}
