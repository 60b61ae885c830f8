import { fireEvent, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { fakeSystemBrowser } from '@/platform/systemBrowser/systemBrowser.fake';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { Markdown } from './Markdown';
import { ReasoningBlock } from './ReasoningBlock';

test('a web link opens outside the app; any other address is plain text', () => {
  renderWithProviders(<Markdown text="[Web](https://a.example) [App](brimora://settings)" />);
  fireEvent.click(screen.getByRole('link'));
  fireEvent.click(screen.getByText('App'));
  expect(fakeSystemBrowser.opened).toEqual(['https://a.example']);
});

test('numbers count on from the list’s first, and nested bullets differ', () => {
  renderWithProviders(<Markdown text={'3. a\n3. b\n   - c'} />);
  expect(screen.getAllByRole('list')[0]?.textContent).toBe('3.a4.b◦c');
});

test('numbers that leave some out stay, since they may be dates', () => {
  renderWithProviders(<Markdown text={'24. December\n26. December\n31. December'} />);
  expect(screen.getByRole('list').textContent).toBe('24.December26.December31.December');
});

test('in an answer from right to left, a foreign name begins no text from left to right, and figures keep their order', () => {
  renderWithProviders(<Markdown direction="rtl" text={'React היא\n\n12 / 4\n\n- Tea\n- תה'} />);
  const directionOf = (text: string) => screen.getByText(text).closest('[dir]')?.getAttribute('dir');
  expect(['React היא', '12 / 4', 'Tea'].map(directionOf)).toEqual(['rtl', 'ltr', 'ltr']);
  expect(screen.getByRole('list').dir).toBe('rtl');
});

test('what is selected in a finished line of code stays while the next one is written', () => {
  const { rerender } = renderWithProviders(<Markdown text={'```\none\ntw'} />);
  const line = screen.getByText(/one/).firstChild;
  rerender(<Markdown text={'```\none\ntwo\n'} />);
  expect([line?.isConnected, line?.textContent]).toEqual([true, 'one\n']);
});

test('reasoning is set smaller than an answer', () => {
  renderWithProviders(<ReasoningBlock text={'###### Plan\nStep'} />);
  expect(getComputedStyle(screen.getByRole('heading'))).toMatchObject({ fontSize: '11px', lineHeight: '15px' });
  expect(getComputedStyle(screen.getByText('Step'))).toMatchObject({ fontSize: '13px', lineHeight: '19px' });
});
