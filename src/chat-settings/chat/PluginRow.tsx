import { Pressable, StyleSheet, View } from 'react-native';
import type { PluginCatalogEntry } from '@/core/tools/types';
import { opacity, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconCircle, IconCircleCheckFilled } from '@/ui/icons';
import { AppText } from '@/ui/text/AppText';

type Props = { plugin: PluginCatalogEntry; checked: boolean; onPress: () => void };

const PLUG = '🔌';

export function PluginRow({ plugin, checked, onPress }: Props) {
  const { colors } = useTheme();
  const Mark = checked ? IconCircleCheckFilled : IconCircle;
  return (
    <Pressable
      role="checkbox"
      aria-checked={checked}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        { backgroundColor: colors.card, borderColor: colors.border },
        pressed && styles.pressed,
      ]}
    >
      <AppText aria-hidden variant="title">
        {PLUG}
      </AppText>
      <View style={styles.texts}>
        <AppText>{plugin.name || plugin.id}</AppText>
        {plugin.description ? (
          <AppText variant="caption" color={colors.textMuted}>
            {plugin.description}
          </AppText>
        ) : null}
      </View>
      <Mark size={22} color={checked ? colors.primary : colors.iconMuted} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    padding: spacing.md,
    borderRadius: radius.md,
    borderWidth: StyleSheet.hairlineWidth,
  },
  texts: { flex: 1, gap: 2 },
  pressed: { opacity: opacity.pressed },
});
