import { createInstance } from 'i18next';
import type { AppLocaleCode } from './appLanguages';
import { german } from './de/german';
import { english } from './en/english';
import { flattenTable } from './flattenTable';
import type { TextTable } from './textTypes';

/** Only "common" and "initialChat" hold texts. */
export const mobileI18nNamespaces = ['common', 'chat', 'agentbar', 'initialChat', 'markdown', 'promptbar', 'sidebar'];

/** Flat, so that a key that ends in a value from the server can only ever find a text, never a branch. */
function resourcesOf(tables: Record<'common' | 'initialChat', TextTable>) {
  return {
    common: Object.fromEntries(flattenTable(tables.common)),
    initialChat: Object.fromEntries(flattenTable(tables.initialChat)),
  };
}

/** The language of the running app. Storing a choice is the caller's business. */
export const i18n = createInstance();

void i18n.init({
  lng: 'en',
  fallbackLng: 'en',
  ns: mobileI18nNamespaces,
  defaultNS: 'common',
  resources: { en: resourcesOf(english), de: resourcesOf(german) },
  keySeparator: false,
  nsSeparator: false,
  initAsync: false,
  interpolation: { escapeValue: false },
});

export const currentLanguage = (): AppLocaleCode => (i18n.language === 'de' ? 'de' : 'en');
