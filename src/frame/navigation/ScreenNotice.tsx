import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import type { IconComponent } from '@/ui/icons';
import { AppText } from '@/ui/text/AppText';

type Props = {
  icon: IconComponent;
  message: string;
  /** The buttons that take the user on from here. */
  children: ReactNode;
};

/** Stands in the middle of a screen in place of its content. */
export function ScreenNotice({ icon: Icon, message, children }: Props) {
  const { colors } = useTheme();
  return (
    <View style={styles.notice}>
      <View style={[styles.badge, { backgroundColor: colors.primarySoft }]}>
        <Icon size={28} color={colors.primary} />
      </View>
      <AppText variant="title" role="heading" style={styles.message}>
        {message}
      </AppText>
      <View style={styles.actions}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  notice: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: spacing.lg, padding: spacing.xl },
  badge: { padding: spacing.lg, borderRadius: radius.pill },
  message: { maxWidth: 420, textAlign: 'center' },
  actions: { minWidth: 180, gap: spacing.sm },
});
