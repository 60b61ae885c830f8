import { afterEach, expect, test, vi } from 'vitest';
import { clipboard } from './clipboard.web';
import { copyTextToClipboard } from './copyTextToClipboard.web';

afterEach(() => vi.restoreAllMocks());

test.each([true, false])('when the clipboard writer refuses, the copy command decides: %s', async (copied) => {
  vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValue(new Error('No focus'));
  let offered: string | undefined;
  document.execCommand = () => {
    offered = document.querySelector('textarea')?.value;
    return copied;
  };
  expect(await copyTextToClipboard('Hello')).toBe(copied);
  expect(offered).toBe('Hello');
  expect(document.querySelector('textarea')).toBeNull();
  // Screens say "Copied" unless this rejects.
  const confirmed = clipboard.copy('Hello').then(() => true);
  expect(await confirmed.catch(() => false)).toBe(copied);
});
