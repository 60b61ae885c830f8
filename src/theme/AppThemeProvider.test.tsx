import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { isAppearanceMode, resolveAppearanceIsDark } from './appearanceMode';
import { AppThemeProvider } from './AppThemeProvider';
import { useAppTheme } from './useAppTheme';

test('the theme record changes only when light and dark change places, and the page follows it', () => {
  const { result } = renderHook(useAppTheme, { wrapper: AppThemeProvider });
  const first = result.current.theme;
  expect(result.current.mode).toBe('auto');

  act(() => result.current.setMode('light'));
  expect(result.current.mode).toBe('light');
  expect(result.current.theme).toBe(first);

  act(() => result.current.setMode('dark'));
  expect(result.current.theme).toMatchObject({
    isDark: true,
    colors: { error: '#DC2626', input: { borderError: '#F87171' }, authEntry: { wordmarkWidth: 114 } },
  });
  expect(document.documentElement.style.getPropertyValue('--page')).toBe('#1A1D23');
});

test('the theme is not handed out outside its provider', () => {
  expect(() => renderHook(useAppTheme)).toThrow('useAppTheme must be used within AppThemeProvider');
});

test('only the three modes count, and only "auto" follows the system', () => {
  const modes = ['auto', 'light', 'dark', 'Dark', 'system', null].filter(isAppearanceMode);
  expect(modes.map((mode) => resolveAppearanceIsDark(mode, true))).toEqual([true, false, true]);
  expect(modes.map((mode) => resolveAppearanceIsDark(mode, false))).toEqual([false, false, true]);
});
