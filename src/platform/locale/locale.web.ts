import type { Locale } from './locale';

// The library's web side formats numbers in every preferred language to describe it, which delays the first screen.
export const locale: Locale = {
  languageTag: () => navigator.languages[0] ?? navigator.language,
};
