import { Platform } from 'react-native';
import { typography } from './scales';

/** "body" is for answers, "compact" for reasoning. */
export const ASSISTANT_MARKDOWN_SIZES = {
  body: { fontSize: 15, lineHeight: 22, codeFontSize: 12.5, headingScale: 1 },
  compact: { fontSize: 13, lineHeight: 19, codeFontSize: 11.5, headingScale: 0.85 },
} as const;

export type MarkdownSize = keyof typeof ASSISTANT_MARKDOWN_SIZES;

export const HEADING_FONT_SIZES = { 1: 21, 2: 18, 3: 16, 4: 15, 5: 14, 6: 13 } as const;

/** The headings of a help article. */
export const DOCS_HEADINGS = {
  1: { fontSize: 22, marginTop: 12 },
  2: { fontSize: 18, marginTop: 10 },
  3: { fontSize: 16, marginTop: 8 },
} as const;

/** iOS knows no family named "monospace" and would render code in the proportional system font. */
export const CODE_FONT_FAMILY = Platform.select({ ios: typography.fontFamilyMono, default: 'monospace' });

export const messageText = {
  bubble: { fontSize: 15, lineHeight: 21, fontWeight: '400' },
  /** The branch counter, the model chip and the stopped badge. */
  note: { fontSize: 12, fontWeight: '600' },
} as const;

/** Tool output and the details of a message. */
export const outputText = {
  label: { fontSize: 12, fontWeight: '700', letterSpacing: 0.4, textTransform: 'uppercase' },
  code: { fontFamily: CODE_FONT_FAMILY, fontSize: 12, lineHeight: 17, fontWeight: '400' },
} as const;
