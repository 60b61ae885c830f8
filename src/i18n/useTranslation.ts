import { useMemo } from 'react';
import type { AppLocaleCode } from './appLanguages';
import { i18n, useLanguage } from './i18n';
import { type KeysByNamespace, lookUpText, type Namespace } from './lookUpText';
import type { Lookup, TextValues } from './textTypes';

interface Translation<Name extends Namespace> {
  /** Changes its identity with the language, so it can be used in a dependency list. */
  t: Lookup<KeysByNamespace[Name]>;
  language: AppLocaleCode;
  i18n: typeof i18n;
}

export function useTranslation<Name extends Namespace = 'common'>(namespace?: Name): Translation<Name> {
  const language = useLanguage((state) => state.language);
  return useMemo(
    () => ({
      t: (key: string, values?: TextValues) => lookUpText(language, namespace ?? 'common', key, values),
      language,
      i18n,
    }),
    [language, namespace],
  );
}
