import { useTheme } from '@/theme/useAppTheme';
import type { IconComponent } from '@/ui/icons';
import { SETTING_ROW_ICON_SIZE } from './settingRowLayout';

/** The icon at the start of a settings row. */
export function SettingIcon({ icon: Icon }: { icon: IconComponent }) {
  const { colors } = useTheme();
  return <Icon size={SETTING_ROW_ICON_SIZE} color={colors.icon} />;
}
