import { Pressable, StyleSheet } from 'react-native';
import { ModelProviderIcon } from '@/ui/artwork/ModelProviderIcon';
import { ModelChip } from '@/chat-settings/parts/ModelChip';
import { formatModelTokenLimit, NO_VALUE_LABEL } from '@/core/models/modelPicker';
import type { ModelEntry } from '@/core/models/types';
import { trimmedText } from '@/core/values/narrow';
import { useTranslation } from '@/i18n/useTranslation';
import { opacity, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconChevronDown } from '@/ui/icons';
import { AppText } from '@/ui/text/AppText';

export function ModelRow({ model, onPress }: { model: ModelEntry; onPress: () => void }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <Pressable
      role="button"
      aria-label={`${t('common.chat.selectModel')}: ${model.name}`}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        { backgroundColor: colors.card, borderColor: colors.border },
        pressed && styles.pressed,
      ]}
    >
      <ModelProviderIcon model={model} size={20} />
      <AppText variant="title" numberOfLines={1} style={styles.name}>
        {model.name}
      </AppText>
      <ModelChip label={trimmedText(model.operator) || NO_VALUE_LABEL} />
      <ModelChip label={formatModelTokenLimit(model.tokenLimit)} />
      <IconChevronDown size={16} color={colors.iconMuted} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.md,
    borderRadius: radius.md,
    borderWidth: StyleSheet.hairlineWidth,
  },
  name: { flex: 1 },
  pressed: { opacity: opacity.pressed },
});
