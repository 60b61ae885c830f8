import { defineFake } from '@/platform/fakes';
import type { Locale } from './locale';

export const fakeLocale = defineFake(() => ({ languageTag: 'en-US' as string | undefined, fails: false }));

export const locale: Locale = {
  languageTag() {
    if (fakeLocale.fails) throw new Error('The locales could not be read.');
    return fakeLocale.languageTag;
  },
};
