import { StyleSheet } from 'react-native';
import type { PluginCatalogEntry } from '@/core/tools/types';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconCircle, IconCircleCheckFilled } from '@/ui/icons';
import { ListRow } from '@/ui/list/ListRow';
import { AppText } from '@/ui/text/AppText';

type Props = { plugin: PluginCatalogEntry; checked: boolean; onPress: () => void };

const PLUG = '🔌';

export function PluginRow({ plugin, checked, onPress }: Props) {
  const { colors } = useTheme();
  const Mark = checked ? IconCircleCheckFilled : IconCircle;
  return (
    <ListRow
      role="checkbox"
      aria-checked={checked}
      leading={
        <AppText aria-hidden variant="title">
          {PLUG}
        </AppText>
      }
      title={plugin.name || plugin.id}
      detail={plugin.description}
      detailLines={0}
      trailing={<Mark size={22} color={checked ? colors.primary : colors.iconMuted} />}
      onPress={onPress}
      style={[styles.card, { backgroundColor: colors.card, borderColor: colors.border }]}
    />
  );
}

const styles = StyleSheet.create({ card: { paddingVertical: spacing.md, borderWidth: StyleSheet.hairlineWidth } });
