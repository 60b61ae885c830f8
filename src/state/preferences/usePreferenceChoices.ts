import { create } from 'zustand';

type PreferenceChoices = {
  /** The account's mode or the user's own choice is in effect. Holds until the app ends, also across accounts. */
  isAppearanceSettled: boolean;
  languageChoices: number;
  languageSavesRunning: number;
};

/** This store keeps an older copy of the account settings from undoing an appearance or a language just chosen. */
export const usePreferenceChoices = create<PreferenceChoices>()(() => ({
  isAppearanceSettled: false,
  languageChoices: 0,
  languageSavesRunning: 0,
}));

export function appearanceSettled(): void {
  usePreferenceChoices.setState({ isAppearanceSettled: true });
}

export function languageChosen(): void {
  usePreferenceChoices.setState((state) => ({
    languageChoices: state.languageChoices + 1,
    languageSavesRunning: state.languageSavesRunning + 1,
  }));
}

export function languageSaveEnded(): void {
  usePreferenceChoices.setState((state) => ({ languageSavesRunning: state.languageSavesRunning - 1 }));
}
