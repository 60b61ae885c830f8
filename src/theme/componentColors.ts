import { palette, withOpacity } from './palette';

/** Buttons, by variant. No view reads this table: `ui/buttons` uses the theme's general colours. */
export const buttonSemantic = {
  light: {
    primaryBackground: palette.blue[600],
    primaryForeground: '#FFFFFF',
    primaryBorder: palette.blue[600],
    primaryPressed: palette.blue[700],
    secondaryBackground: palette.gray[100],
    secondaryForeground: palette.gray[900],
    secondaryBorder: palette.gray[200],
    ghostForeground: palette.gray[800],
    ghostBorder: palette.gray[200],
    dangerBackground: palette.red[600],
    dangerForeground: '#FFFFFF',
    premiumBackground: palette.purple[600],
    premiumForeground: '#FFFFFF',
  },
  dark: {
    primaryBackground: palette.blue[500],
    primaryForeground: '#FFFFFF',
    primaryBorder: palette.blue[500],
    primaryPressed: palette.blue[400],
    secondaryBackground: palette.gray[700],
    secondaryForeground: palette.gray[100],
    secondaryBorder: palette.gray[600],
    ghostForeground: palette.gray[200],
    ghostBorder: palette.gray[600],
    dangerBackground: palette.red[600],
    dangerForeground: '#FFFFFF',
    premiumBackground: palette.purple[500],
    premiumForeground: '#FFFFFF',
  },
};

/** Inline and block code. */
export const codeSemantic = {
  light: {
    inlineBackground: palette.gray[100],
    inlineForeground: palette.gray[800],
    blockBackground: palette.gray[100],
    blockForeground: palette.gray[800],
    blockBorder: palette.gray[200],
  },
  dark: {
    inlineBackground: palette.gray[900],
    inlineForeground: palette.gray[100],
    blockBackground: palette.gray[800],
    blockForeground: palette.gray[200],
    blockBorder: palette.gray[700],
  },
};

/** Rendered markdown. */
export const markdownSemantic = {
  light: {
    body: palette.gray[800],
    heading: palette.gray[900],
    muted: palette.gray[500],
    link: palette.blue[600],
    border: palette.gray[200],
    tableBackground: '#FFFFFF',
    tableHeaderBackground: palette.gray[50],
    codeBackground: palette.gray[100],
    blockquoteBorder: palette.gray[200],
    blockquoteText: palette.gray[500],
  },
  dark: {
    body: palette.gray[200],
    heading: palette.gray[100],
    muted: palette.gray[400],
    link: palette.blue[300],
    border: palette.gray[700],
    tableBackground: palette.gray[900],
    tableHeaderBackground: palette.gray[800],
    codeBackground: palette.gray[900],
    blockquoteBorder: palette.gray[700],
    blockquoteText: palette.gray[400],
  },
};

/** The accented sections of a message's information. */
export const messageInfoSemantic = {
  light: { agent: palette.blue[600], privacy: '#16A34A', branching: palette.purple[600] },
  dark: { agent: palette.blue[300], privacy: palette.green[400], branching: palette.purple[400] },
};

/** Text inputs. */
export const inputSemantic = {
  light: {
    background: '#FFFFFF',
    backgroundDisabled: palette.gray[100],
    border: palette.gray[300],
    borderError: palette.red[600],
    borderFocused: palette.blue[600],
    focusRing: withOpacity(palette.blue[600], 0.18),
    icon: palette.gray[500],
    placeholder: palette.gray[500],
    selectedText: withOpacity(palette.blue[600], 0.3),
    selection: palette.blue[600],
    text: palette.gray[900],
  },
  dark: {
    background: palette.gray[900],
    backgroundDisabled: palette.gray[800],
    border: palette.gray[700],
    borderError: palette.red[400],
    borderFocused: palette.blue[400],
    focusRing: withOpacity(palette.blue[400], 0.28),
    icon: palette.gray[400],
    placeholder: palette.gray[400],
    selectedText: withOpacity(palette.blue[400], 0.3),
    selection: palette.blue[400],
    text: palette.gray[100],
  },
};

const brand = { gradientStart: palette.indigo[500], gradientEnd: palette.purple[500], onBrand: '#FFFFFF' };

/** The brand gradient and the text on it. */
export const brandSemantic = { light: brand, dark: brand };
