import { NavigationRow } from '@/chat-settings/parts/NavigationRow';
import { countActiveKnowledgeContext, getPluginSummary } from '@/core/chat-settings/chatSettings';
import type { SheetView } from '@/core/chat-settings/sheetViews';
import { useTranslation } from '@/i18n/useTranslation';
import { useChatSettings } from '@/state/chat-settings/useChatSettingsStore';
import { useInstalledPluginIds } from '@/tools/usePluginsCatalog';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { IconBrain, IconPlug, IconShield } from '@/ui/icons';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';
import { useAction } from '@/ui/useAction';
import { restoreHubDefaults } from './changeChatSettings';

type Props = { settingsKey: string; onNavigate: (view: SheetView) => void };

export function ChatSettingsHubView({ settingsKey, onNavigate }: Props) {
  const { t } = useTranslation();
  const settings = useChatSettings(settingsKey);
  const installedCount = useInstalledPluginIds().length;
  const restoring = useAction(() => restoreHubDefaults(settingsKey), 'common.chat.settings.notSaved');
  return (
    <>
      <SettingsGroup>
        <NavigationRow
          icon={IconShield}
          label={t('common.chat.settings.rows.encryption')}
          value={t(`common.chat.settings.values.${settings.encryptionMode}`)}
          onPress={() => onNavigate('encryption')}
        />
      </SettingsGroup>
      <SettingsGroup>
        <NavigationRow
          icon={IconBrain}
          label={t('common.chat.settings.rows.knowledgeContext')}
          value={t('common.chat.settings.values.activeCount', { count: countActiveKnowledgeContext(settings) })}
          onPress={() => onNavigate('knowledge')}
        />
        <NavigationRow
          icon={IconPlug}
          label={t('common.chat.settings.rows.plugins')}
          value={getPluginSummary(settings, installedCount)}
          onPress={() => onNavigate('plugins')}
        />
      </SettingsGroup>
      <PrimaryButton variant="secondary" loading={restoring.busy} onPress={() => restoring.run()}>
        {t('common.chat.settings.restoreDefaults')}
      </PrimaryButton>
      {restoring.error ? <SettingsFootnote tone="error">{restoring.error}</SettingsFootnote> : null}
    </>
  );
}
