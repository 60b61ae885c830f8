import { Platform, StyleSheet, type TextStyle } from 'react-native';
import type { TextDirection } from '@/core/markdown/textDirection';
import type { HeadingLevel } from '@/core/markdown/types';
import type { AppTheme } from '@/theme/appTheme';
import {
  ASSISTANT_MARKDOWN_SIZES,
  CODE_FONT_FAMILY,
  HEADING_FONT_SIZES,
  type MarkdownSize,
} from '@/theme/messageTypography';
import { withFontScale } from '@/ui/text/fontScale';
import { LONGEST_PAINTED_SIDE } from '@/ui/text/typography';

const HEADING_LINE_RATIO = 1.35;
const CODE_LINE_RATIO = 1.5;
const HAIRLINE = StyleSheet.hairlineWidth;

/** Aligns a text with its list's markers or its table's column, even if the text itself runs the other way. */
function startSideOf(direction: TextDirection): TextStyle {
  // A phone takes "left" for the side where the direction begins.
  if (Platform.OS !== 'web') return { direction, textAlign: 'left' };
  return { textAlign: direction === 'rtl' ? 'right' : 'left' };
}

export type MarkdownStyles = Record<keyof ReturnType<typeof assistantMarkdownStyles>, TextStyle>;

export function headingStyle(fontSize: number, color: string): TextStyle {
  const lineHeight = Math.round(fontSize * HEADING_LINE_RATIO);
  return withFontScale({ color, fontSize, lineHeight, fontWeight: '700', marginTop: 14, marginBottom: 6 });
}

export function assistantMarkdownStyles({ colors }: AppTheme, size: MarkdownSize = 'body') {
  const { markdown, code } = colors;
  const { fontSize, lineHeight, codeFontSize, headingScale } = ASSISTANT_MARKDOWN_SIZES[size];
  const heading = (level: HeadingLevel, color: string = markdown.heading) =>
    headingStyle(Math.round(HEADING_FONT_SIZES[level] * headingScale), color);
  const codeFont = { fontFamily: CODE_FONT_FAMILY, fontSize: codeFontSize };

  return StyleSheet.create({
    body: withFontScale({ color: size === 'body' ? markdown.body : colors.textMuted, fontSize, lineHeight }),
    paragraph: { marginBottom: 8 },
    heading1: heading(1),
    heading2: heading(2),
    heading3: heading(3),
    heading4: heading(4),
    heading5: heading(5),
    heading6: heading(6, markdown.muted),
    hr: { height: HAIRLINE, backgroundColor: markdown.border, marginVertical: 12 },
    strong: { fontWeight: '700' },
    em: { fontStyle: 'italic' },
    strike: { textDecorationLine: 'line-through' },
    // Without an underline, the weight tells a link from its sentence for those who can't see the colour.
    link: { color: markdown.link, fontWeight: '600', textDecorationLine: 'none' },

    blockquote: {
      borderStartWidth: 3,
      borderColor: markdown.blockquoteBorder,
      marginVertical: 6,
      paddingHorizontal: 10,
      paddingVertical: 2,
    },
    blockquoteText: { color: markdown.blockquoteText },

    ltrSide: startSideOf('ltr'),
    rtlSide: startSideOf('rtl'),

    list: { marginBottom: 6 },
    listItem: { flexDirection: 'row', gap: 8, marginBottom: 2 },
    listMarker: { fontVariant: ['tabular-nums'] },
    listContent: { flex: 1 },

    codeInline: withFontScale({
      ...codeFont,
      color: code.inlineForeground,
      backgroundColor: code.inlineBackground,
      borderRadius: 5,
      paddingHorizontal: 4,
    }),
    codeFrame: {
      backgroundColor: code.blockBackground,
      borderColor: code.blockBorder,
      borderWidth: HAIRLINE,
      borderRadius: 10,
      marginVertical: 4,
    },
    codeBlock: withFontScale({
      ...codeFont,
      lineHeight: Math.round(codeFontSize * CODE_LINE_RATIO),
      color: code.blockForeground,
      // A longer line breaks, or the phone wouldn't paint it.
      maxWidth: Platform.select({ ios: LONGEST_PAINTED_SIDE }),
    }),
    // A group that stretched would be laid out again whenever a longer line widens the block.
    codeLines: { padding: 10, alignItems: 'flex-start' },

    tableFrame: { borderColor: markdown.border, borderWidth: HAIRLINE, borderRadius: 8, marginVertical: 10 },
    table: { flexGrow: 1, backgroundColor: markdown.tableBackground },
    headerRow: { flexDirection: 'row', backgroundColor: markdown.tableHeaderBackground },
    bodyRow: { flexDirection: 'row', borderTopWidth: HAIRLINE, borderColor: markdown.border },
    headerCell: { padding: 8, fontWeight: '600' },
    bodyCell: { padding: 8 },
  });
}
