import { useEffect, useMemo, useState, type ReactNode } from 'react';
import { useColorScheme } from 'react-native';
import { paintWindow } from '@/platform/windowChrome/windowChrome';
import { resolveAppearanceIsDark, type AppearanceMode } from './appearanceMode';
import { darkTheme, lightTheme } from './appTheme';
import { AppThemeContext, ThemeContext } from './themeContexts';

export function AppThemeProvider({ children }: { children: ReactNode }) {
  const [mode, setMode] = useState<AppearanceMode>('auto');
  const theme = resolveAppearanceIsDark(mode, useColorScheme() === 'dark') ? darkTheme : lightTheme;
  const value = useMemo(() => ({ theme, mode, setMode }), [theme, mode]);

  useEffect(() => {
    paintWindow({ isDark: theme.isDark, background: theme.colors.backgroundAlt, focusRing: theme.colors.focusRing });
  }, [theme]);

  return (
    <AppThemeContext value={value}>
      <ThemeContext value={theme}>{children}</ThemeContext>
    </AppThemeContext>
  );
}
