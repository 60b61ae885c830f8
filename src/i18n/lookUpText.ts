import type { AppLocaleCode } from './appLanguages';
import type { english } from './en/english';
import { i18n } from './i18n';
import type { KeysOf, TextValues } from './textTypes';

export interface KeysByNamespace {
  common: KeysOf<typeof english.common>;
  initialChat: KeysOf<typeof english.initialChat>;
}

export type Namespace = keyof KeysByNamespace;

/** Falls back to English, then to the default text, then to the key. A placeholder without a value stays. */
export function lookUpText(
  language: AppLocaleCode,
  namespace: Namespace,
  key: string,
  values: TextValues = {},
): string {
  // Under `replace`, a placeholder's name can't be taken for one of the library's options.
  const { count, defaultValue = key } = values;
  return i18n.t(key, { lng: language, ns: namespace, count, defaultValue, replace: values });
}
