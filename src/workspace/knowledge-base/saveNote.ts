/*
 * The portal takes all three texts of a note at once, and the cached list may be hours old. So a save first reads the
 * list afresh, asks the edit gate again, and sends each field that the user didn't touch as the portal holds it now.
 */
import { queryClient } from '@/api/queryClient';
import { createSerialQueue } from '@/api/serialQueue';
import { fetchKnowledgebaseEntries, updateKnowledgebaseEntry } from '@/api/services/workspace';
import { perSession, requireSession, sessionSignal } from '@/api/session/sessionSignal';
import { resolveEditorAccess } from '@/core/knowledgebase/editGate';
import { findEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import {
  confirmationEnded,
  rebaseDraft,
  saveFailed,
  saveStarted,
  saveSucceeded,
  type NoteDraft,
  type NoteTexts,
} from '@/core/knowledgebase/noteDraft';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';
import { wait } from '@/platform/wait';
import { knowledgebaseQuery } from '@/workspace/workspaceQueries';
import { changeDraft, currentDraft, dropDraftIfUnused } from './noteDrafts';

const { queryKey } = knowledgebaseQuery;
const MIN_CONFIRMATION_MS = 3000;

// Saves of different notes take turns too, or one's fresh read could put the other's old texts back into the list.
const saves = perSession(createSerialQueue);

const saveFailedText = () => translate('common.mobileKnowledgebase.editor.saveFailed');

async function send(entryId: string, draftAtTap: NoteDraft, sessionEnded: AbortSignal): Promise<NoteTexts> {
  requireSession(sessionEnded);
  const entries = await fetchKnowledgebaseEntries();
  requireSession(sessionEnded);
  // A refetch that started earlier must not land on top of this list.
  void queryClient.cancelQueries({ queryKey });
  queryClient.setQueryData(queryKey, entries);

  const entry = findEntry(entries, entryId);
  if (!entry || !resolveEditorAccess(entry, entries).isEditable) throw new Error(saveFailedText());
  changeDraft(entryId, (draft) => rebaseDraft(draft, entry));
  const { texts } = rebaseDraft(draftAtTap, entry);
  await updateKnowledgebaseEntry(entryId, texts);
  return texts;
}

/** "Saved" shows until the list has been read again, and long enough to be read when the portal is quick. */
async function refetchAndEndConfirmation(entryId: string): Promise<void> {
  const confirmation = currentDraft(entryId).status;
  await Promise.all([queryClient.invalidateQueries({ queryKey }), wait(MIN_CONFIRMATION_MS)]);
  if (confirmation && currentDraft(entryId).status === confirmation) changeDraft(entryId, confirmationEnded);
}

/** Never rejects: the outcome goes to the note's status line. */
export async function saveNote(entryId: string): Promise<void> {
  const draftAtTap = currentDraft(entryId);
  if (draftAtTap.isSaving) return;
  const sessionEnded = sessionSignal();
  changeDraft(entryId, saveStarted);

  try {
    const sent = await saves().run('notes', () => send(entryId, draftAtTap, sessionEnded));
    if (sessionEnded.aborted) return;
    changeDraft(entryId, (draft) => saveSucceeded(draft, sent, translate('common.mobileKnowledgebase.editor.saved')));
    dropDraftIfUnused(entryId);
    void refetchAndEndConfirmation(entryId);
  } catch (error) {
    if (!sessionEnded.aborted) changeDraft(entryId, (draft) => saveFailed(draft, failureText(error, saveFailedText())));
  }
}
