import { useState } from 'react';
import { StyleSheet, Switch } from 'react-native';
import { fixedColors } from '@/theme/fixedColors';
import { useTheme } from '@/theme/useAppTheme';
import { takesUnplacedPress } from '@/ui/press/doubleTapGuard';
import { useChangeTime } from '@/ui/press/useChangeTime';

export type AppSwitchProps = {
  value: boolean;
  onValueChange: (value: boolean) => void;
  accessibilityLabel: string;
  disabled?: boolean;
};

export function AppSwitch({ value, onValueChange, disabled = false, ...props }: AppSwitchProps) {
  const { colors } = useTheme();
  const changedAt = useChangeTime();
  // A switch whose change counts only once it is saved is disabled until then, and `value` is still the old one.
  // Meanwhile, it shows what the user has chosen.
  const [chosen, setChosen] = useState<boolean>();
  if (!disabled && chosen !== undefined) setChosen(undefined);
  return (
    <Switch
      {...props}
      value={chosen ?? value}
      disabled={disabled}
      onValueChange={(next) => {
        // If the press isn't taken, the system's switch flips back by itself.
        if (!takesUnplacedPress({ changedAt: changedAt.current })) return;
        setChosen(next);
        onValueChange(next);
      }}
      thumbColor={fixedColors.white}
      trackColor={{ false: colors.border, true: colors.primary }}
      ios_backgroundColor={colors.border}
      style={styles.smaller}
    />
  );
}

const styles = StyleSheet.create({
  // An iPhone's switch would stand at the top of its row.
  smaller: { alignSelf: 'center', transform: [{ scale: 0.9 }] },
});
