import { useTheme } from '@/theme/useAppTheme';
import type { IconComponent } from '@/ui/icons';
import { SettingRow } from '@/ui/settings/SettingRow';

const ICON_SIZE = 22;

type Props = { icon: IconComponent; label: string; value?: string; onPress: () => void };

/** A row that leads to another view of its sheet. A screen reader hears its label and its value. */
export function NavigationRow({ icon: Icon, ...row }: Props) {
  const { colors } = useTheme();
  return <SettingRow {...row} icon={<Icon size={ICON_SIZE} color={colors.icon} />} />;
}
