import { StyleSheet, View } from 'react-native';
import { CatalogStatus } from '@/chat-settings/parts/CatalogStatus';
import { groupInstalledPlugins, togglePluginSelection } from '@/core/chat-settings/pluginSelection';
import type { ChatPluginSelection } from '@/core/settings/types';
import { useTranslation } from '@/i18n/useTranslation';
import { useChatSettings } from '@/state/chat-settings/useChatSettingsStore';
import { spacing } from '@/theme/scales';
import { usePluginsCatalog } from '@/tools/usePluginsCatalog';
import { choiceKeyProps } from '@/ui/keyboard/keyboardProps';
import { SegmentedPills } from '@/ui/settings/SegmentedPills';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { CapitalsHeading } from '@/ui/text/CapitalsHeading';
import { PluginRow } from './PluginRow';

const SELECTION_MODES = ['auto', 'manual', 'off'] as const;

type Props = {
  settingsKey: string;
  onChange: (plugins: Partial<ChatPluginSelection>) => void;
  /** The sheet's, so that it is still there when the user comes back to this view. */
  error: string | null;
};

export function PluginsView({ settingsKey, onChange, error }: Props) {
  const { t } = useTranslation();
  const { plugins } = useChatSettings(settingsKey);
  const catalog = usePluginsCatalog();
  const groups = groupInstalledPlugins(catalog.data ?? []);
  const modeLabel = t('common.chat.settings.plugins.selectionMode');

  return (
    <>
      <View style={styles.block}>
        <CapitalsHeading title={modeLabel} />
        <SegmentedPills
          accessibilityLabel={modeLabel}
          options={SELECTION_MODES.map((value) => ({ value, label: t(`common.chat.settings.values.${value}`) }))}
          selected={plugins.selectionMode}
          onSelect={(selectionMode) => onChange({ selectionMode })}
        />
        {error ? <SettingsFootnote tone="error">{error}</SettingsFootnote> : null}
        <SettingsFootnote>{t('common.chat.settings.plugins.stubHint')}</SettingsFootnote>
      </View>
      <CatalogStatus query={catalog} failedText={t('common.chat.settings.plugins.loadFailed')} />
      {groups.map((group) => (
        <View key={group.title} role="group" aria-label={group.title} {...choiceKeyProps} style={styles.block}>
          <CapitalsHeading title={group.title} />
          {group.plugins.map((plugin) => (
            <PluginRow
              key={plugin.id}
              plugin={plugin}
              checked={plugins.selectedIds.includes(plugin.id)}
              onPress={() => onChange(togglePluginSelection(plugins, plugin.id))}
            />
          ))}
        </View>
      ))}
    </>
  );
}

const styles = StyleSheet.create({ block: { gap: spacing.sm } });
