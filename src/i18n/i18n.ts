import { createInstance } from 'i18next';
import { isSupportedAppLocale, type AppLocaleCode } from './appLanguages';
import { german } from './de/german';
import { english } from './en/english';
import { flattenTable } from './flattenTable';
import type { TextTable } from './textTypes';

/** Only "common" and "initialChat" hold texts. */
export const mobileI18nNamespaces = ['common', 'chat', 'agentbar', 'initialChat', 'markdown', 'promptbar', 'sidebar'];

type Tables = Record<'common' | 'initialChat', TextTable>;

const tables: Record<AppLocaleCode, Tables> = { en: english, de: german };

/** Flat, so that a key that ends in a value from the server can only ever find a text, never a branch. */
function resourcesOf({ common, initialChat }: Tables) {
  return {
    common: Object.fromEntries(flattenTable(common)),
    initialChat: Object.fromEntries(flattenTable(initialChat)),
  };
}

/** The language of the running app. Storing a choice is the caller's business. */
export const i18n = createInstance();

void i18n.init({
  lng: 'en',
  fallbackLng: 'en',
  ns: mobileI18nNamespaces,
  defaultNS: 'common',
  resources: Object.fromEntries(Object.entries(tables).map(([code, texts]) => [code, resourcesOf(texts)])),
  keySeparator: false,
  nsSeparator: false,
  initAsync: false,
  interpolation: { escapeValue: false },
});

export const currentLanguage = (): AppLocaleCode => (isSupportedAppLocale(i18n.language) ? i18n.language : 'en');
