import { useId } from 'react';
import { StyleSheet } from 'react-native';
import type { ComposerControls } from '@/composer/input/composerTypes';
import { useTranslation } from '@/i18n/useTranslation';
import { fixedColors } from '@/theme/fixedColors';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconChevronDown, IconSettings } from '@/ui/icons';
import { useHoverable } from '@/ui/layout/useHoverable';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import { circularControlStyle, CONTROL_SIZE } from './circularControl';

type Props = Pick<ComposerControls, 'chatView' | 'selectedModelName' | 'onModelPress' | 'onConversationSettingsPress'>;

export function ComposerModelPill({ chatView, selectedModelName, onModelPress, onConversationSettingsPress }: Props) {
  const { t } = useTranslation();
  const theme = useTheme();
  const nameId = useId();
  const { hovered, ...hoverHandlers } = useHoverable();
  const isAdvanced = chatView === 'advanced';
  const Icon = isAdvanced ? IconSettings : IconChevronDown;

  return (
    <Pressable
      role="button"
      aria-label={t(isAdvanced ? 'common.chat.openConversationSettings' : 'common.chat.selectModel')}
      aria-describedby={nameId}
      accessibilityHint={selectedModelName}
      hitSlop={spacing.xs}
      onPress={() => (isAdvanced ? onConversationSettingsPress() : onModelPress())}
      {...hoverHandlers}
      style={({ pressed }) => [styles.pill, circularControlStyle(theme), (hovered || pressed) && styles.active]}
    >
      <AppText id={nameId} variant="caption" numberOfLines={1} style={styles.name}>
        {selectedModelName || t('common.chat.selectModel')}
      </AppText>
      <Icon size={16} color={theme.colors.iconMuted} style={styles.icon} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  pill: {
    minHeight: CONTROL_SIZE,
    maxWidth: '58%',
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: spacing.md,
    borderRadius: radius.pill,
  },
  active: { backgroundColor: fixedColors.hoverWash },
  name: { flexShrink: 1 },
  icon: { flexShrink: 0 },
});
