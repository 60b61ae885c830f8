import { useQuery } from '@tanstack/react-query';
import { useEffect, useMemo } from 'react';
import { resolveEditorAccess } from '@/core/knowledgebase/editGate';
import { findEntry, type KnowledgebaseEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import { followEntry, type NoteField } from '@/core/knowledgebase/noteDraft';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { AlertText } from '@/ui/feedback/AlertText';
import { LoadFailure } from '@/ui/feedback/LoadFailure';
import { Card } from '@/ui/layout/Card';
import { InfoCard } from '@/workspace/parts/InfoCard';
import { knowledgebaseQuery } from '@/workspace/workspaceQueries';
import { GateBanner } from './GateBanner';
import { holdDraft, useDraft } from './noteDrafts';
import { NoteTextField } from './NoteTextField';
import { saveNote } from './saveNote';

/** The two cards of a note, without a screen around them. */
export function KnowledgebaseEntryEditor({ entryId }: { entryId: string }) {
  const { t } = useTranslation();
  const query = useQuery(knowledgebaseQuery);
  const entries = query.data;
  const entry = findEntry(entries, entryId);
  const { reason, isEditable } = useMemo(() => resolveEditorAccess(entry, entries ?? []), [entry, entries]);
  useEffect(() => holdDraft(entryId), [entryId]);

  return (
    <>
      <Card>
        {reason && <GateBanner reason={reason} />}
        <NoteForm entryId={entryId} entry={entry} isEditable={isEditable} />
        <LoadFailure query={query} />
      </Card>
      <InfoCard
        title={t('common.mobileKnowledgebase.editor.resourcesTitle')}
        text={t('common.mobileKnowledgebase.editor.resourcesBody')}
      />
    </>
  );
}

type FormProps = { entryId: string; entry: KnowledgebaseEntry | undefined; isEditable: boolean };

function NoteForm({ entryId, entry, isEditable }: FormProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const draft = useDraft(entryId, (held) => held);
  const { texts, status, isSaving } = followEntry(draft, entry);
  const field = (name: NoteField) => (
    <NoteTextField entryId={entryId} field={name} text={texts[name]} isEditable={isEditable} />
  );

  return (
    <>
      {field('title')}
      {field('summary')}
      {field('contentMarkdown')}
      {status && (
        <AlertText
          variant="caption"
          role={status.kind === 'error' ? 'alert' : 'status'}
          color={status.kind === 'error' ? colors.errorText : colors.success}
        >
          {status.text}
        </AlertText>
      )}
      {isEditable && (
        <PrimaryButton disabled={texts.title.trim() === ''} loading={isSaving} onPress={() => void saveNote(entryId)}>
          {t('common.mobileKnowledgebase.editor.save')}
        </PrimaryButton>
      )}
    </>
  );
}
