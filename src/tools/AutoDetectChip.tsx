import { StyleSheet, View } from 'react-native';
import { autoDetectChipLabelKey } from '@/core/tools/autoDetectChip';
import { useTranslation } from '@/i18n/useTranslation';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AlertText } from '@/ui/feedback/AlertText';
import { IconStar, IconX } from '@/ui/icons';
import { Pressable } from '@/ui/press/Pressable';

const ICON_SIZE = 14;

/** Names the tools that detection added to the message just sent. */
export function AutoDetectChip({ pluginIds, onDismiss }: { pluginIds: readonly string[]; onDismiss: () => void }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  if (pluginIds.length === 0) return null;
  const labels = pluginIds.map((id) => {
    const key = autoDetectChipLabelKey(id);
    return key ? t(`common.chat.autoDetect.labels.${key}`) : id;
  });

  return (
    <View style={[styles.chip, { backgroundColor: colors.primarySoft }]}>
      <View>
        <IconStar size={ICON_SIZE} color={colors.primary} />
      </View>
      <AlertText variant="caption" role="status" numberOfLines={1} style={styles.label}>
        {t('common.chat.autoDetect.prefix', { tools: labels.join(', ') })}
      </AlertText>
      <Pressable role="button" aria-label={t('common.chat.autoDetect.dismiss')} hitSlop={8} onPress={onDismiss}>
        <IconX size={ICON_SIZE} color={colors.iconMuted} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  chip: {
    maxWidth: '100%',
    alignSelf: 'flex-start',
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    paddingHorizontal: 10,
    paddingVertical: 5,
    borderRadius: radius.pill,
  },
  label: { flexShrink: 1 },
});
