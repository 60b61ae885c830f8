import { getLocales } from 'expo-localization';

export interface Locale {
  /** The person's first choice, such as "de-AT". */
  languageTag(): string | undefined;
}

export const locale: Locale = {
  languageTag: () => getLocales()[0]?.languageTag,
};
