import { create } from 'zustand';
import type { AppLocaleCode } from './appLanguages';

export const useLanguage = create<{ language: AppLocaleCode }>(() => ({ language: 'en' }));

/** The language of the running app. Storing a choice is the caller's business. */
export const i18n = {
  get language(): AppLocaleCode {
    return useLanguage.getState().language;
  },
  async changeLanguage(language: AppLocaleCode): Promise<void> {
    useLanguage.setState({ language });
  },
};
