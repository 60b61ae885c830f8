import { useEffect, useRef, useState } from 'react';
import { useSettings } from '@/api/sharedQueries';
import { asText } from '@/core/values/narrow';
import { resolveToSupportedAppLocale, supportedAppLocaleCodes, type AppLocaleCode } from '@/i18n/appLanguages';
import { i18n } from '@/i18n/i18n';
import { setStoredAppLanguage } from '@/i18n/storedAppLanguage';
import { useTranslation } from '@/i18n/useTranslation';
import { useAction } from '@/ui/useAction';
import { savePreference } from './savePreference';
import { languageChosen, languageSaveEnded, usePreferenceChoices } from './usePreferenceChoices';

async function chooseLanguage(code: AppLocaleCode): Promise<void> {
  languageChosen();
  try {
    await i18n.changeLanguage(code);
    await setStoredAppLanguage(code);
    await savePreference('preferredLanguage', code);
  } finally {
    languageSaveEnded();
  }
}

/** Applies the account's language once for each screen that opens, unless the user has chosen one since. */
function useAccountLanguage(): void {
  const preferred = asText(useSettings().data?.preferredLanguage);
  const { languageChoices, languageSavesRunning } = usePreferenceChoices();
  const [choicesAtOpening] = useState(languageChoices);
  const isApplied = useRef(false);
  // While a save runs, the cached settings still hold the language that it replaces.
  const mayApply = languageChoices === choicesAtOpening && languageSavesRunning === 0;

  useEffect(() => {
    if (!preferred || !mayApply || isApplied.current) return;
    isApplied.current = true;
    const code = resolveToSupportedAppLocale(preferred, supportedAppLocaleCodes);
    void i18n.changeLanguage(code);
    void setStoredAppLanguage(code);
  }, [preferred, mayApply]);
}

export function useLanguageSync() {
  const { language } = useTranslation();
  const choosing = useAction(chooseLanguage, 'common.mobileSettings.errors.saveFailed', {
    whatFailed: 'common.frame.missed.setting',
  });
  useAccountLanguage();
  return { currentLanguage: language, setLanguage: choosing.run, isSaving: choosing.busy, saveError: choosing.error };
}
