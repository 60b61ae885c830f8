import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { AppText } from './AppText';
import { fontScaleRemountKey } from './fontScale';

const system = vi.hoisted(() => ({ fontScale: 1 }));
vi.mock('@/platform/fontScale/fontScale', () => ({ getUnappliedFontScale: () => system.fontScale }));

test.each([
  { fontScale: 1, props: {}, size: 14, line: 18 },
  { fontScale: 1, props: { style: { fontSize: 20 } }, size: 20, line: 25 },
  { fontScale: 1, props: { style: [{ fontSize: 20 }, { lineHeight: 30 }] }, size: 20, line: 30 },
  { fontScale: 1, props: { variant: 'title' as const, style: { fontSize: 28 } }, size: 28, line: 36 },
  { fontScale: 2, props: { style: { fontSize: 20 } }, size: 27, line: 34 },
  { fontScale: 2, props: { maxFontSizeMultiplier: 0 }, size: 28, line: 36 },
])('at font scale $fontScale, $props is drawn at $size on lines of $line', ({ fontScale, props, size, line }) => {
  system.fontScale = fontScale;
  renderWithProviders(<AppText {...props}>Hello</AppText>);
  const { fontSize, lineHeight } = screen.getByText('Hello').style;
  expect([fontSize, lineHeight]).toEqual([`${size}px`, `${line}px`]);
});

test('a text without a colour takes the theme’s, unless it stands in another text', () => {
  renderWithProviders(
    <AppText>
      Outer<AppText>Inner</AppText>
    </AppText>,
  );
  expect(screen.getByText('Outer').style.color).not.toBe('');
  expect(screen.getByText('Inner').style.color).toBe('');
});

test('only a change of the rounded font scale rebuilds the screens', () => {
  expect([1, 1.004, 1.1, 1.3333].map(fontScaleRemountKey)).toEqual(['fs-1', 'fs-1', 'fs-1.1', 'fs-1.33']);
});
