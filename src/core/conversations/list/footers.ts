type FooterKey = 'recentsFooterCount' | 'recentsFooterSubtitle' | 'foldersFooterCount' | 'foldersFooterSubtitle';

type Translate = (key: FooterKey, values?: Record<string, number>) => string;

export type ListFooter = { countLine: string; subtitleLine: string };

export function formatRecentsFooter(count: number, days: number, translate: Translate): ListFooter {
  return {
    countLine: translate('recentsFooterCount', { count }),
    subtitleLine: translate('recentsFooterSubtitle', { days }),
  };
}

export function formatFoldersFooter(count: number, translate: Translate): ListFooter {
  return { countLine: translate('foldersFooterCount', { count }), subtitleLine: translate('foldersFooterSubtitle') };
}
