import { encryptionModeToOrvaneMode, orvaneModeToEncryptionMode } from '@/core/settings/chatModes';
import { useTranslation } from '@/i18n/useTranslation';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { useSettingsWrite } from '@/settings/useSettingsWrite';
import { useUserControls } from '@/settings/useUserControls';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { SettingsRadioGroup } from '@/ui/settings/SettingsRadioGroup';

const TEXTS = 'common.mobileSettings.orvaneMode';
const MODES = ['preview', 'auto', 'off'] as const;

export function OrvaneModeScreen() {
  const { t } = useTranslation();
  const { visible, editable } = useUserControls().orvane.mode;
  const { settings, isBusy, saveError, write } = useSettingsWrite();
  const title = t('common.mobileSettings.stack.orvaneMode');
  return (
    <SettingsFrame title={title} unavailable={!visible && t(`${TEXTS}.unavailable`)}>
      <SettingsRadioGroup
        accessibilityLabel={title}
        options={MODES.map((value) => ({
          value,
          title: t(`common.chat.settings.encryption.${value}.title`),
          description: t(`common.chat.settings.encryption.${value}.description`),
        }))}
        selected={orvaneModeToEncryptionMode(settings?.orvaneMode)}
        disabled={isBusy || !editable}
        error={saveError}
        onSelect={(mode) => write({ orvaneMode: encryptionModeToOrvaneMode(mode) })}
      />
      {!editable && <SettingsFootnote>{t(`${TEXTS}.readOnly`)}</SettingsFootnote>}
    </SettingsFrame>
  );
}
