import { expect, onTestFinished, test, vi } from 'vitest';
import { mendSafari } from './mendSafari.web';

test('keys go on scrolling a list whose pressed row has left the page', () => {
  vi.stubGlobal('CSS', { supports: () => true });
  onTestFinished(mendSafari());
  onTestFinished(() => void vi.unstubAllGlobals());
  document.body.innerHTML = '<div id="list" style="overflow-y: auto"><p>A row</p></div>';
  const list = document.getElementById('list')!;
  const row = list.firstElementChild!;
  Object.defineProperty(list, 'scrollHeight', { value: 5000 });
  const pressKey = (key: string) => document.body.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));

  row.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
  pressKey('PageUp');
  expect(document.activeElement, 'while the row is there').toBe(document.body);

  row.remove();
  pressKey('Tab');
  expect(document.activeElement, 'after a key that moves the focus').toBe(document.body);
  pressKey('PageUp');
  expect(document.activeElement).toBe(list);
  list.blur();
  expect(list.hasAttribute('tabindex')).toBe(false);
});
