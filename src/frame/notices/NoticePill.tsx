import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { shadows } from '@/theme/fixedColors';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import type { IconComponent } from '@/ui/icons';
import { HEADER_CIRCLE_BUTTON_SIZE } from '@/ui/layout/layoutRules';

type Props = { label: string; icon: IconComponent; children: ReactNode };

export function NoticePill({ label, icon: Icon, children }: Props) {
  const { colors } = useTheme();
  return (
    <View
      role="region"
      aria-label={label}
      style={[styles.pill, { backgroundColor: colors.card, borderColor: colors.border }]}
    >
      <View>
        <Icon size={15} color={colors.error} />
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    maxWidth: '100%',
    minHeight: HEADER_CIRCLE_BUTTON_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderRadius: radius.xl,
    borderWidth: StyleSheet.hairlineWidth,
    boxShadow: shadows.card,
  },
});
