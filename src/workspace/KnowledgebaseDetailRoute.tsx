import { useQuery } from '@tanstack/react-query';
import { withoutCiphertext } from '@/core/encryption/fieldEnvelope';
import { isKnowledgebaseEntryEncrypted } from '@/core/knowledgebase/editGate';
import { findEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { EncryptedCaption } from './knowledge-base/EncryptedCaption';
import { KnowledgebaseEntryEditor } from './knowledge-base/KnowledgebaseEntryEditor';
import { useDraft } from './knowledge-base/noteDrafts';
import { useDetailId } from './parts/detailRoutes';
import { DetailScreen } from './parts/DetailScreen';
import { knowledgebaseQuery } from './workspaceQueries';

export function KnowledgebaseDetailRoute() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const entryId = useDetailId();
  const { data: entries, isLoading } = useQuery(knowledgebaseQuery);
  const entry = findEntry(entries, entryId);
  // A note that was deleted elsewhere lives on in its draft.
  const draftTitle = useDraft(entryId, ({ texts }) => texts.title);
  const title = withoutCiphertext(entry ? (entry.title ?? '') : draftTitle, t('common.mobileKnowledgebase.encrypted'));

  return (
    <DetailScreen
      title={title || t('common.mobileKnowledgebase.editor.fallbackTitle')}
      subtitle={
        entry && isKnowledgebaseEntryEncrypted(entry) ? (
          <EncryptedCaption color={colors.textMuted} more={withoutCiphertext(entry.summary ?? '', '')} />
        ) : (
          entry?.summary || t('common.mobileKnowledgebase.editor.fallbackSubtitle')
        )
      }
      // The editor below shows the whole summary.
      subtitleLines={2}
      isLoading={isLoading}
    >
      <KnowledgebaseEntryEditor entryId={entryId} />
    </DetailScreen>
  );
}
