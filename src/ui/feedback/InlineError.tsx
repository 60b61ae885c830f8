import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AlertText } from '@/ui/feedback/AlertText';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconAlertCircle } from '@/ui/icons';
import { actionBesideMessage, messageBesideAction } from '@/ui/layout/wrappingItem';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';

type Props = {
  /** Nothing is rendered without a message. */
  message: string | null | undefined;
  onRetry?: () => void;
  retryLabel?: string;
  isRetrying?: boolean;
  style?: StyleProp<ViewStyle>;
};

const MOST_LETTERS = 300;

/** A provider's error may quote the whole prompt, and would cover the chat. Its point stands at its start or its end. */
function withoutMiddle(text: string): string {
  if (text.length <= MOST_LETTERS) return text;
  return `${text.slice(0, MOST_LETTERS / 2)} … ${text.slice(-MOST_LETTERS / 2)}`;
}

/** Says what failed, where it failed; a screen reader announces it. */
export function InlineError({ message, onRetry, retryLabel, isRetrying, style }: Props) {
  const { t } = useTranslation('common');
  const { colors } = useTheme();
  if (!message) return null;
  return (
    <View style={[styles.line, { backgroundColor: colors.errorSoft }, style]}>
      <IconAlertCircle size={18} color={colors.input.borderError} />
      <View style={styles.texts}>
        <AlertText variant="caption" style={messageBesideAction()}>
          {withoutMiddle(message)}
        </AlertText>
        {onRetry && (
          <Pressable
            role="button"
            aria-busy={isRetrying}
            hitSlop={spacing.md}
            onPress={() => onRetry()}
            style={styles.retry}
          >
            <AppText variant="caption" color={colors.textStrong} style={styles.retryLabel}>
              {retryLabel ?? t('common.ui.retry')}
            </AppText>
          </Pressable>
        )}
        {isRetrying && <Spinner />}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  line: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderRadius: radius.md,
  },
  texts: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: spacing.md },
  retry: { ...actionBesideMessage, paddingVertical: spacing.xs, borderRadius: radius.sm },
  retryLabel: { fontWeight: '700', textDecorationLine: 'underline' },
});
