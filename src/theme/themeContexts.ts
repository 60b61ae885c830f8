import { createContext } from 'react';
import type { AppTheme } from './appTheme';
import type { AppearanceMode } from './appearanceMode';

export type AppThemeValue = {
  theme: AppTheme;
  mode: AppearanceMode;
  setMode: (mode: AppearanceMode) => void;
};

export const AppThemeContext = createContext<AppThemeValue | null>(null);

/** The theme alone: its readers sleep through a change of mode that keeps the colours. */
export const ThemeContext = createContext<AppTheme | null>(null);
