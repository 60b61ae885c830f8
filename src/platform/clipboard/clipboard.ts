import { setStringAsync } from 'expo-clipboard';

export interface Clipboard {
  /** Rejects when the text didn't get there. */
  copy(text: string): Promise<void>;
}

export const clipboard: Clipboard = {
  async copy(text) {
    if (!(await setStringAsync(text))) throw new Error('The clipboard refused the text.');
  },
};
