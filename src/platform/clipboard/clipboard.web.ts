import type { Clipboard } from './clipboard';
import { copyTextToClipboard } from './copyTextToClipboard';

/** The library's own web implementation takes a refused text for copied. */
export const clipboard: Clipboard = {
  async copy(text) {
    if (!(await copyTextToClipboard(text))) throw new Error('The clipboard refused the text.');
  },
};
