import { useMemo, useState } from 'react';
import { buildWebgetSourceCards, partitionSourceCards, type SourceCard } from '@/core/web-tools/sourceCards';
import type { WebgetPage } from '@/core/web-tools/webgetPage';
import { parseWebgetPagesFromYaml, partitionWebgetPages } from '@/core/web-tools/webgetPages';
import { useTranslation } from '@/i18n/useTranslation';
import { mobileConfig } from '@/platform/buildSettings/buildSettings';
import { outputText } from '@/theme/messageTypography';
import { useTheme } from '@/theme/useAppTheme';
import { IconChevronRight } from '@/ui/icons';
import { ListRow } from '@/ui/list/ListRow';
import { BottomSheetShell } from '@/ui/sheets/BottomSheetShell';
import { SourceResultCard } from './sources/SourceResultCard';
import { SourcesPage } from './sources/SourcesPage';
import { WebgetPageDetail } from './sources/WebgetPageDetail';

type Props = { yamlContent: string; onClose: () => void };

/** The pages that an answer fetched. The content unmounts with the sheet, so each opening starts at the list. */
export function WebgetToolSheets({ visible, ...content }: Props & { visible: boolean }) {
  return (
    <BottomSheetShell visible={visible} onClose={content.onClose} sizing="snap">
      <FetchedPages {...content} />
    </BottomSheetShell>
  );
}

function FailedFetchesNavRow({ count, onPress }: { count: number; onPress: () => void }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <ListRow
      title={`${t('common.chat.toolOutput.webget.failedNav')} (${count})`}
      titleStyle={[outputText.label, { color: colors.textMuted }]}
      trailing={<IconChevronRight size={18} color={colors.iconMuted} />}
      onPress={onPress}
    />
  );
}

function FetchedPages({ yamlContent, onClose }: Props) {
  const { t } = useTranslation();
  const [level, setLevel] = useState<'root' | 'failed'>('root');
  const [selected, setSelected] = useState<SourceCard<WebgetPage> | null>(null);
  const { successCards, errorCards } = useMemo(() => {
    const { successPages, errorPages } = partitionWebgetPages(parseWebgetPagesFromYaml(yamlContent));
    return partitionSourceCards(
      buildWebgetSourceCards([...successPages, ...errorPages], {
        unableToFetchTitle: t('common.chat.toolOutput.webget.unableToFetch'),
        faviconServiceUrl: mobileConfig.faviconServiceUrl,
      }),
    );
  }, [yamlContent, t]);

  const renderCard = (card: SourceCard<WebgetPage>) => (
    <SourceResultCard key={card.id} card={card} onPress={() => setSelected(card)} />
  );

  if (selected) {
    return (
      <SourcesPage id={selected.id} title={selected.title} onBack={() => setSelected(null)} onClose={onClose}>
        <WebgetPageDetail page={selected.rawPayload} rawYaml={yamlContent} />
      </SourcesPage>
    );
  }
  if (level === 'failed') {
    const title = t('common.chat.toolOutput.webget.failedSection');
    return (
      <SourcesPage id={level} title={title} onBack={() => setLevel('root')} onClose={onClose}>
        {errorCards.map(renderCard)}
      </SourcesPage>
    );
  }
  return (
    <SourcesPage id={level} title={t('common.chat.toolOutput.webget.sourcesTitle')} onClose={onClose}>
      {successCards.map(renderCard)}
      {errorCards.length > 0 && <FailedFetchesNavRow count={errorCards.length} onPress={() => setLevel('failed')} />}
    </SourcesPage>
  );
}
