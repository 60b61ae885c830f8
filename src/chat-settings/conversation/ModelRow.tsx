import { StyleSheet } from 'react-native';
import { ModelProviderIcon } from '@/ui/artwork/ModelProviderIcon';
import { ModelChip } from '@/chat-settings/parts/ModelChip';
import { formatModelTokenLimit, NO_VALUE_LABEL } from '@/core/models/modelPicker';
import type { ModelEntry } from '@/core/models/types';
import { trimmedText } from '@/core/values/narrow';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconChevronDown } from '@/ui/icons';
import { ListRow } from '@/ui/list/ListRow';

export function ModelRow({ model, onPress }: { model: ModelEntry; onPress: () => void }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <ListRow
      aria-label={`${t('common.chat.selectModel')}: ${model.name}`}
      leading={<ModelProviderIcon model={model} size={20} />}
      title={model.name}
      titleLines={1}
      trailing={
        <>
          <ModelChip label={trimmedText(model.operator) || NO_VALUE_LABEL} />
          <ModelChip label={formatModelTokenLimit(model.tokenLimit)} />
          <IconChevronDown size={16} color={colors.iconMuted} />
        </>
      }
      onPress={onPress}
      style={[styles.card, { backgroundColor: colors.card, borderColor: colors.border }]}
    />
  );
}

const styles = StyleSheet.create({ card: { minHeight: 52, gap: spacing.sm, borderWidth: StyleSheet.hairlineWidth } });
