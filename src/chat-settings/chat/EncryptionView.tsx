import { usePublicConfig } from '@/api/sharedQueries';
import { completeUserControls } from '@/core/policy/completeUserControls';
import type { EncryptionMode } from '@/core/settings/types';
import { useTranslation } from '@/i18n/useTranslation';
import { useChatSettings } from '@/state/chat-settings/useChatSettingsStore';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { SettingsRadioGroup } from '@/ui/settings/SettingsRadioGroup';
import { useAction } from '@/ui/useAction';
import { changeEncryptionMode } from './changeChatSettings';

const ENCRYPTION_MODES = ['auto', 'preview', 'off'] as const;

export function EncryptionView({ settingsKey }: { settingsKey: string }) {
  const { t } = useTranslation();
  const { encryptionMode } = useChatSettings(settingsKey);
  const { editable } = completeUserControls(usePublicConfig().data?.userControls).orvane.mode;
  const choosing = useAction(
    (value: EncryptionMode) => changeEncryptionMode(settingsKey, value),
    'common.chat.settings.encryptionNotSaved',
    { overlaps: true },
  );
  return (
    <>
      <SettingsRadioGroup
        accessibilityLabel={t('common.chat.settings.rows.encryption')}
        options={ENCRYPTION_MODES.map((value) => ({
          value,
          title: t(`common.chat.settings.encryption.${value}.title`),
          description: t(`common.chat.settings.encryption.${value}.description`),
        }))}
        selected={encryptionMode}
        disabled={!editable}
        onSelect={choosing.run}
        error={choosing.error}
      />
      {!editable && <SettingsFootnote>{t('common.mobileSettings.orvaneMode.readOnly')}</SettingsFootnote>}
    </>
  );
}
