import { StyleSheet } from 'react-native';
import { fixedColors } from '@/theme/fixedColors';
import { opacity, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import type { IconComponent } from '@/ui/icons';
import { useHoverable } from '@/ui/layout/useHoverable';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';

export type PopupMenuItem<Id extends string = string> = {
  id: Id;
  title: string;
  icon?: IconComponent;
  iconColor?: string;
  destructive?: boolean;
  disabled?: boolean;
};

export function MenuItemRow({ item, onPress }: { item: PopupMenuItem; onPress: () => void }) {
  const { colors } = useTheme();
  const { hovered, ...hoverHandlers } = useHoverable();
  const { title, icon: Icon, iconColor, destructive, disabled } = item;
  // This red, unlike `error`, can be read on a dark card.
  const warning = destructive ? colors.input.borderError : undefined;
  return (
    <Pressable
      role="menuitem"
      disabled={disabled}
      onPress={onPress}
      {...hoverHandlers}
      style={({ pressed }) => [styles.row, (hovered || pressed) && styles.active, disabled && styles.disabled]}
    >
      {Icon && <Icon size={18} color={iconColor ?? warning ?? colors.icon} />}
      <AppText color={warning} style={styles.title}>
        {title}
      </AppText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: MIN_TOUCH_TARGET_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderRadius: radius.md,
  },
  title: { flex: 1 },
  active: { backgroundColor: fixedColors.hoverWash },
  disabled: { opacity: opacity.disabled },
});
