import { StyleSheet, Switch } from 'react-native';
import { fixedColors } from '@/theme/fixedColors';
import { useTheme } from '@/theme/useAppTheme';

export type AppSwitchProps = {
  value: boolean;
  onValueChange: (value: boolean) => void;
  accessibilityLabel: string;
  disabled?: boolean;
};

export function AppSwitch(props: AppSwitchProps) {
  const { colors } = useTheme();
  return (
    <Switch
      {...props}
      thumbColor={fixedColors.white}
      trackColor={{ false: colors.border, true: colors.primary }}
      ios_backgroundColor={colors.border}
      style={styles.smaller}
    />
  );
}

const styles = StyleSheet.create({ smaller: { transform: [{ scale: 0.9 }] } });
