import { useState, type ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconChevronDown, IconChevronRight } from '@/ui/icons';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';

type Props = {
  /**
   * Whether an option in this section is set. The section then starts open, so that nobody pays for a run with a
   * setting that they don't see, such as the frame of an earlier video.
   */
  isInUse: boolean;
  children: ReactNode;
};

export function AdvancedSection({ isInUse, children }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const [isOpen, setOpen] = useState(isInUse);
  const Chevron = isOpen ? IconChevronDown : IconChevronRight;
  return (
    <>
      <Pressable
        role="button"
        aria-expanded={isOpen}
        hitSlop={spacing.sm}
        onPress={() => setOpen(!isOpen)}
        style={styles.header}
      >
        <Chevron size={16} color={colors.iconMuted} />
        <AppText variant="caption" color={colors.textMuted}>
          {t('common.mediaStudio.advanced')}
        </AppText>
      </Pressable>
      {isOpen && children}
    </>
  );
}

const styles = StyleSheet.create({
  header: { minHeight: 28, flexDirection: 'row', alignItems: 'center', gap: spacing.xs, borderRadius: radius.sm },
});
