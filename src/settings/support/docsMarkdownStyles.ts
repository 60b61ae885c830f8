import type { AppTheme } from '@/theme/appTheme';
import { DOCS_HEADINGS } from '@/theme/messageTypography';
import { spacing } from '@/theme/scales';
import { assistantMarkdownStyles, headingStyle, type MarkdownStyles } from '@/ui/markdown/assistantMarkdownStyles';

/** An article looks like an answer, with plainer code and quotes and headings of its own. */
export function docsMarkdownStyles(theme: AppTheme): MarkdownStyles {
  const { text, primary, backgroundAlt, border } = theme.colors;
  const base = assistantMarkdownStyles(theme);
  const heading = ({ fontSize, marginTop }: { fontSize: number; marginTop: number }) => ({
    ...headingStyle(fontSize, text),
    marginTop,
  });
  return {
    ...base,
    body: { ...base.body, color: text },
    heading1: heading(DOCS_HEADINGS[1]),
    heading2: heading(DOCS_HEADINGS[2]),
    heading3: heading(DOCS_HEADINGS[3]),
    link: { ...base.link, color: primary },
    codeInline: { ...base.codeInline, color: text, backgroundColor: backgroundAlt },
    codeFrame: { ...base.codeFrame, backgroundColor: backgroundAlt, borderColor: border },
    codeBlock: { ...base.codeBlock, color: text },
    blockquote: {
      ...base.blockquote,
      backgroundColor: backgroundAlt,
      paddingVertical: spacing.sm,
      paddingRight: spacing.sm,
    },
  };
}
