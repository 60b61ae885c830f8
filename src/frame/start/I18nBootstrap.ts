import { useEffect, type ReactNode } from 'react';
import {
  isSupportedAppLocale,
  mapDeviceLanguageToSupported,
  supportedAppLocaleCodes,
  type AppLocaleCode,
} from '@/i18n/appLanguages';
import { i18n } from '@/i18n/i18n';
import { getStoredAppLanguage } from '@/i18n/storedAppLanguage';
import { useTranslation } from '@/i18n/useTranslation';
import { declareLanguage } from '@/platform/locale/declareLanguage';
import { locale } from '@/platform/locale/locale';

async function findStartLanguage(): Promise<AppLocaleCode> {
  try {
    const stored = await getStoredAppLanguage();
    if (isSupportedAppLocale(stored)) return stored;
    return mapDeviceLanguageToSupported(locale.languageTag(), supportedAppLocaleCodes);
  } catch {
    return 'en';
  }
}

/** Renders at once, in English. The device's language isn't stored, so the app keeps following it. */
export function I18nBootstrap({ children }: { children: ReactNode }): ReactNode {
  const { language } = useTranslation();

  useEffect(() => {
    let isInPlace = true;
    void findStartLanguage().then((code) => {
      if (isInPlace) void i18n.changeLanguage(code);
    });
    return () => {
      isInPlace = false;
    };
  }, []);

  useEffect(() => declareLanguage(language), [language]);

  return children;
}
