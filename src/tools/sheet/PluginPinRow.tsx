import { StyleSheet, View } from 'react-native';
import { nextPinState, type PinState } from '@/core/tools/toolPins';
import type { PluginCatalogEntry } from '@/core/tools/types';
import { useTranslation } from '@/i18n/useTranslation';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { ListRow } from '@/ui/list/ListRow';
import { SETTINGS_GROUP_PADDING } from '@/ui/settings/settingRowLayout';
import { AppText } from '@/ui/text/AppText';

type Props = { plugin: PluginCatalogEntry; pin: PinState; onChange: (pin: PinState) => void };

/** Each press moves the pin on: auto, on, off. */
export function PluginPinRow({ plugin, pin, onChange }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const name = plugin.name || plugin.id;
  const pinLabel = t(`common.chat.tools.pin.${pin}`);
  const { fill, text } = {
    auto: { fill: colors.cardMuted, text: colors.textMuted },
    on: { fill: colors.primarySoft, text: colors.link },
    off: { fill: colors.errorSoft, text: colors.errorText },
  }[pin];

  return (
    <ListRow
      title={name}
      titleLines={1}
      detail={plugin.description}
      detailLines={1}
      aria-label={`${name}: ${pinLabel}`}
      repeats
      onPress={() => onChange(nextPinState(pin))}
      style={styles.row}
      trailing={
        <View style={[styles.pin, { backgroundColor: fill }]}>
          <AppText variant="caption" color={text} style={styles.pinLabel}>
            {pinLabel}
          </AppText>
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({
  row: { marginHorizontal: -SETTINGS_GROUP_PADDING },
  pin: { minWidth: 56, paddingHorizontal: spacing.md, paddingVertical: spacing.xs, borderRadius: radius.pill },
  pinLabel: { fontWeight: '600', textAlign: 'center' },
});
