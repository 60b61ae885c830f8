import { StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { choiceKeyProps, keepFocusProps } from '@/ui/keyboard/keyboardProps';
import { Pressable } from '@/ui/press/Pressable';
import { RadioChoice } from '@/ui/settings/RadioChoice';
import { AppText } from '@/ui/text/AppText';
import { COMPLAINT_REASONS, type ComplaintReason } from './complaintTicket';

type Props = {
  reason: ComplaintReason;
  onSelect: (reason: ComplaintReason) => void;
  /** Shows only the chosen reason, which leaves room for the keyboard. */
  isCollapsed: boolean;
  onExpand: () => void;
};

export function ReasonChoice({ reason, onSelect, isCollapsed, onExpand }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();

  if (isCollapsed) {
    return (
      <View {...keepFocusProps}>
        {/* No tab stop: the list replaces this box as soon as the field loses the focus. */}
        <Pressable
          role="button"
          tabIndex={-1}
          onPress={onExpand}
          style={[styles.option, { backgroundColor: colors.backgroundAlt, borderColor: colors.border }]}
        >
          <AppText>{t(`common.chat.flagMessage.reasons.${reason}.label`)}</AppText>
          <AppText variant="caption" color={colors.link}>
            {t('common.chat.flagMessage.changeReason')}
          </AppText>
        </Pressable>
      </View>
    );
  }

  return (
    <View
      role="radiogroup"
      aria-label={t('common.chat.flagMessage.reasonLabel')}
      {...choiceKeyProps}
      style={styles.list}
    >
      {COMPLAINT_REASONS.map((option) => (
        <RadioChoice
          key={option}
          checked={option === reason}
          disabled={false}
          onPress={() => onSelect(option)}
          style={styles.option}
        >
          <AppText>{t(`common.chat.flagMessage.reasons.${option}.label`)}</AppText>
          <AppText variant="value" color={colors.textMuted}>
            {t(`common.chat.flagMessage.reasons.${option}.description`)}
          </AppText>
        </RadioChoice>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: 6 },
  option: {
    gap: 2,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderRadius: radius.md,
    borderWidth: StyleSheet.hairlineWidth,
  },
});
