import { StyleSheet, View } from 'react-native';
import { legibleTextColors } from '@/theme/authEntryDetails';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AlertText } from '@/ui/feedback/AlertText';
import { IconAlertCircleFilled, IconInfoCircleFilled } from '@/ui/icons';
import { actionBesideMessage, messageBesideAction } from '@/ui/layout/wrappingItem';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';

type Props = { kind: 'error' | 'success' | 'info'; message: string; actionLabel?: string; onAction?: () => void };

/** The least width of a message beside its action. With less, two sentences would become a column of single words. */
const LONG_MESSAGE_WIDTH = 200;

const COLOR_ROLES = { error: 'error', success: 'success', info: 'primary' } as const;

export function SignupFeedbackBanner({ kind, message, actionLabel, onAction }: Props) {
  const theme = useTheme();
  const role = COLOR_ROLES[kind];
  const color = role === 'success' ? theme.colors.success : legibleTextColors(theme)[role];
  const Icon = kind === 'error' ? IconAlertCircleFilled : IconInfoCircleFilled;

  return (
    <View style={[styles.banner, { borderColor: color, backgroundColor: theme.colors[`${role}Soft`] }]}>
      <View>
        <Icon size={20} color={color} />
      </View>
      <View style={styles.texts}>
        <AlertText variant="caption" color={color} style={[styles.message, messageBesideAction(LONG_MESSAGE_WIDTH)]}>
          {message}
        </AlertText>
        {actionLabel && onAction ? (
          <Pressable role="button" hitSlop={spacing.md} onPress={() => onAction()} style={styles.action}>
            <AppText variant="caption" color={color} style={styles.actionLabel}>
              {actionLabel}
            </AppText>
          </Pressable>
        ) : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    padding: spacing.md,
    borderRadius: radius.md,
    borderWidth: StyleSheet.hairlineWidth,
  },
  texts: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
  message: { fontWeight: '600' },
  action: { ...actionBesideMessage, borderRadius: spacing.xs },
  actionLabel: { fontWeight: '800', textDecorationLine: 'underline' },
});
