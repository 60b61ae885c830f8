import type { MarkdownSize } from '@/theme/messageTypography';
import { useTheme } from '@/theme/useAppTheme';
import { getFontScale } from '@/ui/text/fontScale';
import { assistantMarkdownStyles, type MarkdownStyles } from './assistantMarkdownStyles';

const built = new Map<string, MarkdownStyles>();

function remember(key: string, build: () => MarkdownStyles): MarkdownStyles {
  const styles = built.get(key) ?? build();
  built.set(key, styles);
  return styles;
}

/** Returns one shared set of styles. A browser compiles each set into classes, which is too slow to do for every row. */
export function useMarkdownStyles(size: MarkdownSize): MarkdownStyles {
  const theme = useTheme();
  return remember(`${theme.isDark}/${size}/${getFontScale()}`, () => assistantMarkdownStyles(theme, size));
}
