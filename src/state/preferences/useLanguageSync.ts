import { useEffect, useRef } from 'react';
import { queryClient } from '@/api/queryClient';
import { persistAccountSetting } from '@/api/settings/accountSettings';
import { settingsQuery, useSettings } from '@/api/sharedQueries';
import { asText } from '@/core/values/narrow';
import { resolveToSupportedAppLocale, supportedAppLocaleCodes, type AppLocaleCode } from '@/i18n/appLanguages';
import { i18n } from '@/i18n/i18n';
import { setStoredAppLanguage } from '@/i18n/storedAppLanguage';
import { useTranslation } from '@/i18n/useTranslation';
import { useAction } from '@/ui/useAction';

async function chooseLanguage(preferredLanguage: AppLocaleCode): Promise<void> {
  await i18n.changeLanguage(preferredLanguage);
  await setStoredAppLanguage(preferredLanguage);
  // A screen that opens during the save would apply the old language again.
  queryClient.setQueryData(settingsQuery.queryKey, (settings) => settings && { ...settings, preferredLanguage });
  await persistAccountSetting('preferredLanguage', preferredLanguage);
}

/** Applies the account's language once for each screen that opens, unless the user has chosen one before it is read. */
export function useLanguageSync() {
  const { language } = useTranslation();
  const preferred = asText(useSettings().data?.preferredLanguage);
  const isSettled = useRef(false);

  useEffect(() => {
    if (!preferred || isSettled.current) return;
    isSettled.current = true;
    const code = resolveToSupportedAppLocale(preferred, supportedAppLocaleCodes);
    void i18n.changeLanguage(code);
    void setStoredAppLanguage(code);
  }, [preferred]);

  const choosing = useAction(
    (code: AppLocaleCode) => {
      isSettled.current = true;
      return chooseLanguage(code);
    },
    'common.mobileSettings.errors.saveFailed',
    { whatFailed: 'common.frame.missed.setting' },
  );
  return { currentLanguage: language, setLanguage: choosing.run, isSaving: choosing.busy, saveError: choosing.error };
}
