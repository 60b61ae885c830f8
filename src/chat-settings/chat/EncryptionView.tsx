import { useTranslation } from '@/i18n/useTranslation';
import { useChatSettings } from '@/state/chat-settings/useChatSettingsStore';
import { SettingsRadioGroup } from '@/ui/settings/SettingsRadioGroup';
import { changeEncryptionMode } from './changeChatSettings';
import { useSaveFailure } from './useSaveFailure';

const ENCRYPTION_MODES = ['auto', 'preview', 'off'] as const;

export function EncryptionView({ settingsKey }: { settingsKey: string }) {
  const { t } = useTranslation();
  const { encryptionMode } = useChatSettings(settingsKey);
  const failure = useSaveFailure(t('common.chat.settings.encryptionNotSaved'));
  return (
    <SettingsRadioGroup
      accessibilityLabel={t('common.chat.settings.rows.encryption')}
      options={ENCRYPTION_MODES.map((value) => ({
        value,
        title: t(`common.chat.settings.encryption.${value}.title`),
        description: t(`common.chat.settings.encryption.${value}.description`),
      }))}
      selected={encryptionMode}
      onSelect={(value) => failure.watch(changeEncryptionMode(settingsKey, value))}
      error={failure.message}
    />
  );
}
