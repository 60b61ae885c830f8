import { useContext } from 'react';
import type { AppTheme } from './appTheme';
import { AppThemeContext, ThemeContext, type AppThemeValue } from './themeContexts';

/** The theme with the appearance mode and its setter. */
export function useAppTheme(): AppThemeValue {
  const value = useContext(AppThemeContext);
  if (!value) throw new Error('useAppTheme must be used within AppThemeProvider');
  return value;
}

/** Returns the theme alone. The caller renders again only on a switch between light and dark. */
export function useTheme(): AppTheme {
  const theme = useContext(ThemeContext);
  if (!theme) throw new Error('useTheme must be used within AppThemeProvider');
  return theme;
}
