import { useQuery } from '@tanstack/react-query';
import { useMemo, useState } from 'react';
import { resolveEditorAccess } from '@/core/knowledgebase/editGate';
import { findEntry, type KnowledgebaseEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import { hasUnsavedEdits, type NoteField } from '@/core/knowledgebase/noteDraft';
import { useTranslation } from '@/i18n/useTranslation';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { LoadFailure } from '@/ui/feedback/LoadFailure';
import { Card } from '@/ui/layout/Card';
import { useAction } from '@/ui/useAction';
import { InfoCard } from '@/workspace/parts/InfoCard';
import { knowledgebaseQuery } from '@/workspace/workspaceQueries';
import { DiscardEdits } from './DiscardEdits';
import { DraftMessage, type Lock } from './DraftMessage';
import { GateBanner } from './GateBanner';
import { useEditedDraft } from './noteDrafts';
import { NoteTextField } from './NoteTextField';
import { saveNote } from './saveNote';

/** The two cards of a note, without a screen around them. */
export function KnowledgebaseEntryEditor({ entryId }: { entryId: string }) {
  const { t } = useTranslation();
  const query = useQuery(knowledgebaseQuery);
  const entries = query.data;
  const entry = findEntry(entries, entryId);
  const { reason, isEditable } = useMemo(() => resolveEditorAccess(entry, entries ?? []), [entry, entries]);
  const lock = entry ? (reason ?? 'readOnly') : 'deleted';

  return (
    <>
      <Card>
        {reason && <GateBanner reason={reason} />}
        <NoteForm
          entryId={entryId}
          entry={entry}
          lock={isEditable || !entries ? undefined : lock}
          isEditable={isEditable}
        />
        <LoadFailure query={query} />
      </Card>
      <InfoCard
        title={t('common.mobileKnowledgebase.editor.resourcesTitle')}
        text={t('common.mobileKnowledgebase.editor.resourcesBody')}
      />
    </>
  );
}

type FormProps = {
  entryId: string;
  entry: KnowledgebaseEntry | undefined;
  lock: Lock | undefined;
  isEditable: boolean;
};

function NoteForm({ entryId, entry, lock, isEditable }: FormProps) {
  const { t } = useTranslation();
  const draft = useEditedDraft(entryId);
  const [isSaved, setIsSaved] = useState(false);
  const saving = useAction(
    async () => {
      setIsSaved(false);
      setIsSaved(await saveNote(entryId));
    },
    'common.mobileKnowledgebase.editor.saveFailed',
    { workId: `note.${entryId}`, whatFailed: 'common.frame.missed.note' },
  );
  const field = (name: NoteField) => (
    <NoteTextField entryId={entryId} field={name} text={draft.texts[name]} isEditable={isEditable} />
  );

  return (
    <>
      {field('title')}
      {field('summary')}
      {field('contentMarkdown')}
      <DraftMessage
        lock={lock}
        isEditable={isEditable}
        isEdited={hasUnsavedEdits(draft)}
        isSaved={isSaved}
        saveError={saving.error}
      />
      {isEditable && (
        <PrimaryButton disabled={draft.texts.title.trim() === ''} loading={saving.busy} onPress={() => saving.run()}>
          {t('common.mobileKnowledgebase.editor.save')}
        </PrimaryButton>
      )}
      <DiscardEdits
        entryId={entryId}
        entry={entry}
        draft={draft}
        disabled={saving.busy}
        onDiscard={saving.clearError}
      />
    </>
  );
}
