import { useQuery } from '@tanstack/react-query';
import { useTranslation } from '@/i18n/useTranslation';
import { isExtraWideLayout, type LayoutMode } from '@/ui/layout/layoutRules';
import { useLayoutMode } from '@/ui/layout/useLayoutMode';
import { EditorPane } from './knowledge-base/EditorPane';
import { EntryCard, EntryListItem } from './knowledge-base/entryRows';
import { useLostNotes } from './knowledge-base/noteDrafts';
import { usePaneSelection } from './knowledge-base/usePaneSelection';
import { openDetail } from './parts/detailRoutes';
import { SectionScreen } from './parts/SectionScreen';
import { knowledgebaseQuery } from './workspaceQueries';

export function isKnowledgebaseTwoPane(layoutMode: LayoutMode): boolean {
  return isExtraWideLayout(layoutMode);
}

export function KnowledgebaseScreen() {
  const { t } = useTranslation();
  const { data, error, isFetching, refetch } = useQuery(knowledgebaseQuery);
  const lostNotes = useLostNotes(data);
  const entries = [...lostNotes, ...(data ?? [])];
  const isTwoPane = isKnowledgebaseTwoPane(useLayoutMode());
  const { shownId, select } = usePaneSelection(entries, isTwoPane);

  return (
    <SectionScreen
      title={t('common.mobileKnowledgebase.title')}
      subtitle={t('common.mobileKnowledgebase.entryCount', { count: data?.length ?? 0 })}
      query={{ data: data && entries, error, isFetching, refetch }}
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
