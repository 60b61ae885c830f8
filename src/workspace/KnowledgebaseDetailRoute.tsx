import { useQuery } from '@tanstack/react-query';
import { findEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import { useTranslation } from '@/i18n/useTranslation';
import { KnowledgebaseEntryEditor } from './knowledge-base/KnowledgebaseEntryEditor';
import { useDetailId } from './parts/detailRoutes';
import { DetailScreen } from './parts/DetailScreen';
import { knowledgebaseQuery } from './workspaceQueries';

export function KnowledgebaseDetailRoute() {
  const { t } = useTranslation();
  const entryId = useDetailId();
  const { data: entries, isLoading } = useQuery(knowledgebaseQuery);
  const entry = findEntry(entries, entryId);

  return (
    <DetailScreen
      title={entry?.title || t('common.mobileKnowledgebase.editor.fallbackTitle')}
      subtitle={entry?.summary || t('common.mobileKnowledgebase.editor.fallbackSubtitle')}
      // The editor below shows the whole summary.
      subtitleLines={2}
      isLoading={isLoading}
    >
      <KnowledgebaseEntryEditor entryId={entryId} />
    </DetailScreen>
  );
}
