import { appLanguageOptions } from '@/i18n/appLanguages';
import { useTranslation } from '@/i18n/useTranslation';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { useLanguageSync } from '@/state/preferences/useLanguageSync';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { SettingsRadioGroup } from '@/ui/settings/SettingsRadioGroup';

const OPTIONS = appLanguageOptions.map(({ code, nativeLabel, englishLabel }) => ({
  value: code,
  title: nativeLabel,
  description: englishLabel === nativeLabel ? undefined : englishLabel,
}));

export function LanguageScreen() {
  const { t } = useTranslation();
  const { currentLanguage, setLanguage, isSaving, saveError } = useLanguageSync();
  const title = t('common.mobileSettings.stack.language');
  return (
    <SettingsFrame title={title}>
      <SettingsRadioGroup
        accessibilityLabel={title}
        options={OPTIONS}
        selected={currentLanguage}
        onSelect={setLanguage}
        disabled={isSaving}
        error={saveError}
      />
      <SettingsFootnote>{t('common.mobileSettings.language.help')}</SettingsFootnote>
    </SettingsFrame>
  );
}
