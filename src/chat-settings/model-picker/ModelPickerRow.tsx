import { memo, useId } from 'react';
import { StyleSheet, View } from 'react-native';
import { ModelChip } from '@/chat-settings/parts/ModelChip';
import { isAutoModel } from '@/core/models/autoModel';
import { formatModelTokenLimit, type ModelPickerRowMeta } from '@/core/models/modelPicker';
import { useTranslation } from '@/i18n/useTranslation';
import { fixedColors } from '@/theme/fixedColors';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { ModelProviderIcon } from '@/ui/artwork/ModelProviderIcon';
import { useHoverable } from '@/ui/layout/useHoverable';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';

type Props = {
  row: ModelPickerRowMeta;
  selected: boolean;
  /** The colour of the rail that marks a recommended model. */
  railColor: string;
  showContextWindow: boolean;
  onPick: (modelId: string) => void;
};

export const ModelPickerRow = memo(function ModelPickerRow(props: Props) {
  const { row, selected, railColor, showContextWindow, onPick } = props;
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { hovered, ...hoverHandlers } = useHoverable();
  const { model, recommended, isDefault } = row;
  const isAuto = isAutoModel(model.id);
  const [defaultId, factsId] = [useId(), useId()];
  const defaultMark = isDefault && !isAuto ? t('common.chat.modelPicker.default') : '';
  const subtitle = t('common.chat.modelPicker.autoSubtitle');
  const tokenLimit = showContextWindow ? formatModelTokenLimit(model.tokenLimit) : '';
  const facts = isAuto ? subtitle : [defaultMark, model.operator, tokenLimit].filter(Boolean).join(', ');

  return (
    <Pressable
      role="button"
      aria-label={model.name}
      aria-describedby={defaultMark ? `${defaultId} ${factsId}` : factsId}
      accessibilityHint={facts}
      // Phones read `accessibilityState`. Browsers allow no selected state on a button, so they get the ARIA attribute.
      accessibilityState={{ selected }}
      aria-current={selected}
      {...hoverHandlers}
      onPress={() => onPick(model.id)}
      style={({ pressed }) => [
        styles.row,
        (hovered || pressed) && styles.touched,
        selected && { backgroundColor: colors.primarySoft },
      ]}
    >
      {recommended && <View aria-hidden style={[styles.rail, { backgroundColor: railColor }]} />}
      <ModelProviderIcon model={model} />
      <View style={styles.content}>
        <View style={styles.texts}>
          <View style={styles.nameLine}>
            <AppText
              numberOfLines={2}
              color={selected ? colors.link : colors.text}
              style={[styles.name, selected && styles.selectedName]}
            >
              {model.name}
            </AppText>
            {defaultMark !== '' && (
              <View id={defaultId}>
                <ModelChip tone="primary" label={defaultMark} />
              </View>
            )}
          </View>
          {isAuto && (
            <AppText id={factsId} variant="caption" color={selected ? colors.text : colors.textMuted} numberOfLines={2}>
              {subtitle}
            </AppText>
          )}
        </View>
        {!isAuto && (
          <View id={factsId} style={styles.chips}>
            {model.operator ? <ModelChip label={model.operator} /> : null}
            {tokenLimit !== '' && <ModelChip label={tokenLimit} />}
          </View>
        )}
      </View>
    </Pressable>
  );
});

const styles = StyleSheet.create({
  row: {
    minHeight: MIN_TOUCH_TARGET_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderRadius: radius.md,
  },
  touched: { backgroundColor: fixedColors.hoverWash },
  rail: { position: 'absolute', left: 0, top: 10, bottom: 10, width: 3, borderRadius: radius.pill },
  // Where the chips don't fit beside the name, they move under it.
  content: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 10, rowGap: spacing.xs },
  texts: { flexGrow: 1, maxWidth: '100%', gap: 2 },
  nameLine: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 6 },
  name: { flexShrink: 1 },
  selectedName: { fontWeight: '700' },
  chips: { maxWidth: '100%', flexDirection: 'row', gap: spacing.xs },
});
