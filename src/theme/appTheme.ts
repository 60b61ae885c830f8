import { authEntrySemantic } from './authEntrySemantic';
import {
  brandSemantic,
  buttonSemantic,
  codeSemantic,
  inputSemantic,
  markdownSemantic,
  messageInfoSemantic,
} from './componentColors';
import { palette } from './palette';
import { radius, spacing, typography } from './scales';
import { semanticColors } from './semanticColors';

function buildTheme(set: 'light' | 'dark') {
  return {
    isDark: set === 'dark',
    colors: {
      ...semanticColors[set],
      authEntry: authEntrySemantic[set],
      brand: brandSemantic[set],
      button: buttonSemantic[set],
      code: codeSemantic[set],
      input: inputSemantic[set],
      markdown: markdownSemantic[set],
      messageInfo: messageInfoSemantic[set],
      palette,
    },
    radius,
    spacing,
    typography,
  };
}

export type AppTheme = ReturnType<typeof buildTheme>;

// There are only ever these two records, so a theme can be compared and cached by identity.
export const lightTheme: AppTheme = buildTheme('light');
export const darkTheme: AppTheme = buildTheme('dark');
