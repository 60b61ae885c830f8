import { isRestoreLastConversationOnReloadEnabled } from '@/core/chat-turn/restoreTarget';
import { useTranslation } from '@/i18n/useTranslation';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { useSettingsWrite } from '@/settings/useSettingsWrite';
import { IconRobot } from '@/ui/icons';
import { SettingIcon } from '@/ui/settings/SettingIcon';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';
import { SettingToggleRow } from '@/ui/settings/SettingToggleRow';

export function ChatBehaviorScreen() {
  const { t } = useTranslation();
  const { settings, isBusy, saveError, write } = useSettingsWrite();
  return (
    <SettingsFrame title={t('common.mobileSettings.stack.chatBehavior')} error={saveError}>
      <SettingsGroup>
        <SettingToggleRow
          icon={<SettingIcon icon={IconRobot} />}
          label={t('common.mobileSettings.chatBehavior.restoreLastConversation')}
          value={isRestoreLastConversationOnReloadEnabled(settings)}
          disabled={isBusy}
          onValueChange={(isOn) => write({ restoreLastConversationOnReload: isOn })}
        />
      </SettingsGroup>
      <SettingsFootnote>{t('common.mobileSettings.chatBehavior.restoreLastConversationHelp')}</SettingsFootnote>
    </SettingsFrame>
  );
}
