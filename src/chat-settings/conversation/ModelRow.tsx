import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { ModelChip } from '@/chat-settings/parts/ModelChip';
import { formatModelTokenLimit, NO_VALUE_LABEL } from '@/core/models/modelPicker';
import type { ModelEntry } from '@/core/models/types';
import { trimmedText } from '@/core/values/narrow';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { ModelProviderIcon } from '@/ui/artwork/ModelProviderIcon';
import { IconChevronDown } from '@/ui/icons';
import { ListRow } from '@/ui/list/ListRow';
import { getFontScale } from '@/ui/text/fontScale';

/** In a narrower window the chips move under the name, which they would cut off. */
const MIN_WIDTH_FOR_ONE_LINE = 375;

type Props = { model: ModelEntry | null | undefined; onPress: () => void };

export function ModelRow({ model, onPress }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const isNarrow = useWindowDimensions().width / getFontScale() < MIN_WIDTH_FOR_ONE_LINE;
  const chips = model && (
    <View style={styles.chips}>
      <ModelChip label={trimmedText(model.operator) || NO_VALUE_LABEL} />
      <ModelChip label={formatModelTokenLimit(model.tokenLimit)} />
    </View>
  );
  return (
    <ListRow
      aria-label={model ? `${t('common.chat.selectModel')}: ${model.name}` : undefined}
      leading={model && <ModelProviderIcon model={model} size={20} />}
      title={model?.name ?? t('common.chat.selectModel')}
      detail={isNarrow && chips}
      trailing={
        <>
          {!isNarrow && chips}
          <IconChevronDown size={16} color={colors.iconMuted} />
        </>
      }
      onPress={onPress}
      style={[styles.card, { backgroundColor: colors.card, borderColor: colors.border }]}
    />
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', gap: spacing.sm },
  card: { minHeight: 52, gap: spacing.sm, borderWidth: StyleSheet.hairlineWidth },
});
