import { createContext } from 'react';
import type { AppearanceMode } from './appearanceMode';
import type { AppTheme } from './appTheme';

export type AppThemeValue = {
  theme: AppTheme;
  mode: AppearanceMode;
  setMode: (mode: AppearanceMode) => void;
};

export const AppThemeContext = createContext<AppThemeValue | null>(null);

/** The theme alone, so that its consumers don't render again when the mode changes but the colours stay. */
export const ThemeContext = createContext<AppTheme | null>(null);
