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

test('texts can be selected after a right click on a chat, which Safari never reports as let go', () => {
  vi.stubGlobal('CSS', { supports: () => true });
  vi.stubGlobal('getComputedStyle', ({ tagName }: Element) => ({
    webkitUserSelect: tagName === 'P' ? 'text' : 'none',
  }));
  onTestFinished(mendSafari());
  onTestFinished(() => void vi.unstubAllGlobals());
  document.body.innerHTML = '<button>A chat</button><p>A text</p>';
  const [chat, text] = document.body.children;
  const canSelect = () => text!.dispatchEvent(new Event('selectstart', { bubbles: true, cancelable: true }));

  chat!.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
  expect(canSelect(), 'by a drag from the chat').toBe(false);
  chat!.dispatchEvent(new MouseEvent('contextmenu', { bubbles: true }));
  expect(canSelect(), 'by keys').toBe(true);
  text!.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
  expect(canSelect(), 'by a drag in the text').toBe(true);
});
