import { defineFake } from '@/platform/fakes';
import type { Clipboard } from './clipboard';

export const fakeClipboard = defineFake(() => ({ text: '', fails: false }));

export const clipboard: Clipboard = {
  async copy(text) {
    if (fakeClipboard.fails) throw new Error('The clipboard refused the text.');
    fakeClipboard.text = text;
  },
};
