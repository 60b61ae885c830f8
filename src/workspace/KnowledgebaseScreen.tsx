import { useQuery } from '@tanstack/react-query';
import { useTranslation } from '@/i18n/useTranslation';
import { isExtraWideLayout, type LayoutMode } from '@/ui/layout/layoutRules';
import { useLayoutMode } from '@/ui/layout/useLayoutMode';
import { EditorPane } from './knowledge-base/EditorPane';
import { EntryCard, EntryListItem } from './knowledge-base/entryRows';
import { usePaneSelection } from './knowledge-base/usePaneSelection';
import { openDetail } from './parts/detailRoutes';
import { SectionScreen } from './parts/SectionScreen';
import { knowledgebaseQuery } from './workspaceQueries';

export function isKnowledgebaseTwoPane(layoutMode: LayoutMode): boolean {
  return isExtraWideLayout(layoutMode);
}

export function KnowledgebaseScreen() {
  const { t } = useTranslation();
  const query = useQuery(knowledgebaseQuery);
  const entries = query.data ?? [];
  const isTwoPane = isKnowledgebaseTwoPane(useLayoutMode());
  const { shownId, select } = usePaneSelection(entries, isTwoPane);

  return (
    <SectionScreen
      title={t('common.mobileKnowledgebase.title')}
      subtitle={t('common.mobileKnowledgebase.entryCount', { count: entries.length })}
      query={query}
      emptyText={t('common.mobileKnowledgebase.empty')}
      keyOf={({ entryId }) => entryId}
      renderRow={(entry) =>
        isTwoPane ? (
          <EntryListItem entry={entry} selected={entry.entryId === shownId} onPress={() => select(entry.entryId)} />
        ) : (
          <EntryCard entry={entry} onPress={() => openDetail('knowledgebase', entry.entryId)} />
        )
      }
      pane={isTwoPane ? <EditorPane entryId={shownId} /> : undefined}
    />
  );
}
