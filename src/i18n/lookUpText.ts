import { RIGHT_TO_LEFT } from '@/core/values/rightToLeft';
import type { AppLocaleCode } from './appLanguages';
import { german } from './de/german';
import { english } from './en/english';
import { flattenTable } from './flattenTable';
import type { KeysOf, TextValues } from './textTypes';

/**
 * Only "common" and "initialChat" hold texts.
 * @public
 */
export const mobileI18nNamespaces = ['common', 'chat', 'agentbar', 'initialChat', 'markdown', 'promptbar', 'sidebar'];

export interface KeysByNamespace {
  common: KeysOf<typeof english.common>;
  initialChat: KeysOf<typeof english.initialChat>;
}

export type Namespace = keyof KeysByNamespace;

type Language = { texts: ReadonlyMap<string, string>; pluralSuffix: (count: number) => string };

/** Flat, so that a key that ends in a value from the server can only ever find a text, never a branch. */
const textsOf = (tables: typeof german) => new Map(flattenTable(tables));
const oneOrOther = (count: number) => (count === 1 ? '_one' : '_other');

/** A language needs all that German has. What English has beyond that shows in every language. */
const languages: Record<AppLocaleCode, Language> = {
  en: { texts: textsOf(english), pluralSuffix: oneOrOther },
  de: { texts: textsOf(german), pluralSuffix: oneOrOther },
};

/** Keeps a name that is written from right to left from turning the words around it, and its own. */
function isolate(value: string): string {
  // Marks that turn letters around would go on behind the name.
  const name = value.replace(/[\u202a-\u202e]/g, '');
  return RIGHT_TO_LEFT.test(name) ? `\u2068${name}\u2069` : name;
}

/** Falls back to English, then to the default text, then to the key. A placeholder without a value stays. */
export function lookUpText(
  language: AppLocaleCode,
  namespace: Namespace,
  key: string,
  values: TextValues = {},
): string {
  const { texts, pluralSuffix } = languages[language];
  const inEnglish = languages.en.texts;
  const plain = `${namespace}.${key}`;
  const counted = values.count === undefined ? plain : plain + pluralSuffix(values.count);
  const text = texts.get(counted) ?? texts.get(plain) ?? inEnglish.get(counted) ?? inEnglish.get(plain);
  const filled = (text ?? values.defaultValue ?? key).replace(/\{\{(\w+)\}\}/g, (placeholder, name: string) =>
    isolate(String(values[name] ?? placeholder)),
  );
  // A browser takes a text's direction from its first letter, also when that stands in a name.
  return filled.includes('\u2068') ? `\u200e${filled}` : filled;
}
