import { useMemo, useState } from 'react';
import { joinYamlDocuments } from '@/core/web-tools/readWebYaml';
import { buildWebsearchRawFallbackCard, buildWebsearchSourceCards } from '@/core/web-tools/sourceCards';
import { mergeWebsearchOutputs } from '@/core/web-tools/websearchResults';
import type { Translate } from '@/i18n/translate';
import { useTranslation } from '@/i18n/useTranslation';
import { mobileConfig } from '@/platform/buildSettings/buildSettings';
import { useTheme } from '@/theme/useAppTheme';
import { BottomSheetShell } from '@/ui/sheets/BottomSheetShell';
import { AppText } from '@/ui/text/AppText';
import { OutputBox } from './activity/OutputBox';
import { SourceResultCard } from './sources/SourceResultCard';
import { SourcesPage } from './sources/SourcesPage';
import { WebsearchResultDetail } from './sources/WebsearchResultDetail';

type Props = { yamlContents: readonly string[]; onClose: () => void };

/** What an answer's searches found. The content unmounts with the sheet, so each opening starts at the list. */
export function WebsearchToolSheets({ visible, ...content }: Props & { visible: boolean }) {
  return (
    <BottomSheetShell visible={visible} onClose={content.onClose} sizing="snap">
      <SearchResults {...content} />
    </BottomSheetShell>
  );
}

function readSearch(yamlContents: readonly string[], t: Translate) {
  const { faviconServiceUrl } = mobileConfig;
  const { results, searchTerm, hasParseFallback, rawYaml } = mergeWebsearchOutputs(yamlContents);
  const rawCard =
    hasParseFallback && rawYaml
      ? buildWebsearchRawFallbackCard(rawYaml, {
          rawTitle: t('common.chat.toolOutput.websearch.rawResults'),
          rawPreview: t('common.chat.toolOutput.websearch.parseFailed'),
          faviconServiceUrl,
        })
      : undefined;
  return { searchTerm, rawCard, resultCards: buildWebsearchSourceCards(results, { faviconServiceUrl }) };
}

function SearchResults({ yamlContents, onClose }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const [selectedId, setSelectedId] = useState<string>();
  const { searchTerm, rawCard, resultCards } = useMemo(() => readSearch(yamlContents, t), [yamlContents, t]);

  const detailPage = { onBack: () => setSelectedId(undefined), onClose };
  const result = resultCards.find((card) => card.id === selectedId);
  if (result) {
    return (
      <SourcesPage id={result.id} title={result.title} {...detailPage}>
        <WebsearchResultDetail result={result.rawPayload} rawYaml={joinYamlDocuments(yamlContents)} />
      </SourcesPage>
    );
  }
  if (rawCard && rawCard.id === selectedId) {
    return (
      <SourcesPage id={rawCard.id} title={rawCard.title} {...detailPage}>
        <OutputBox isError monospaced text={rawCard.rawPayload.rawYaml} />
      </SourcesPage>
    );
  }
  return (
    <SourcesPage id="list" title={t('common.chat.toolOutput.websearch.resultsTitle')} onClose={onClose}>
      {searchTerm ? (
        <AppText variant="caption" color={colors.textMuted}>
          {t('common.chat.toolOutput.websearch.searchTerm', { term: searchTerm })}
        </AppText>
      ) : null}
      {(rawCard ? [rawCard] : resultCards).map((card) => (
        <SourceResultCard key={card.id} card={card} onPress={() => setSelectedId(card.id)} />
      ))}
    </SourcesPage>
  );
}
