import { createInstance } from 'i18next';
import { addedTexts } from './addedTexts';
import type { AppLocaleCode } from './appLanguages';
import { german } from './de/german';
import { english } from './en/english';
import { flattenTable } from './flattenTable';
import type { AddedTexts, TextTable } from './textTypes';

/** Only "common" and "initialChat" hold texts. */
export const mobileI18nNamespaces = ['common', 'chat', 'agentbar', 'initialChat', 'markdown', 'promptbar', 'sidebar'];

function flattenAdded(language: AppLocaleCode): [key: string, text: string][] {
  return Object.entries<AddedTexts>(addedTexts).flatMap(([area, texts]) =>
    Object.entries(texts).map(([name, text]): [string, string] => [`added.${area}.${name}`, text[language]]),
  );
}

/** Flat, so that a key that ends in a value from the server can only ever find a text, never a branch. */
function resourcesOf(language: AppLocaleCode, tables: Record<'common' | 'initialChat', TextTable>) {
  return {
    common: Object.fromEntries([...flattenTable(tables.common), ...flattenAdded(language)]),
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
  resources: { en: resourcesOf('en', english), de: resourcesOf('de', german) },
  keySeparator: false,
  nsSeparator: false,
  initAsync: false,
  interpolation: { escapeValue: false },
});

export const currentLanguage = (): AppLocaleCode => (i18n.language === 'de' ? 'de' : 'en');
