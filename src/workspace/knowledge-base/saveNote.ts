/*
 * The portal takes all three texts of a note at once, and the cached list may be hours old. So a save first reads the
 * list afresh, asks the edit gate again, and sends each field that the user didn't touch as the portal holds it now.
 *
 * Where an edited field has been changed elsewhere, the save sends nothing and says so. Only another save replaces that
 * version, and none that came after it.
 */
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { requireSession, sessionSignal } from '@/api/session/sessionSignal';
import { resolveEditorAccess } from '@/core/knowledgebase/editGate';
import { findEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import {
  confirmationEnded,
  editsOf,
  followEntry,
  foundChangedElsewhere,
  isChangedElsewhere,
  saveFailed,
  saveRuledOut,
  saveSent,
  saveStarted,
  saveSucceeded,
  type NoteDraft,
} from '@/core/knowledgebase/noteDraft';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';
import { wait } from '@/platform/wait';
import { changeDraft, currentDraft } from './noteDrafts';
import { readNotes, writeNote } from './noteList';

const CONFIRMATION_MS = 3000;

/** Returns what has become of the draft. */
async function send(entryId: string, draftAtTap: NoteDraft): Promise<(draft: NoteDraft) => NoteDraft> {
  const sessionEnded = sessionSignal();
  const entries = await readNotes();
  requireSession(sessionEnded);
  queryClient.setQueryData(queryKeys.knowledgebase, entries);

  const entry = findEntry(entries, entryId);
  // The editor shows why.
  if (!entry || !resolveEditorAccess(entry, entries).isEditable) return saveRuledOut;
  if (isChangedElsewhere(draftAtTap, entry)) {
    return (draft) =>
      foundChangedElsewhere(draft, entry, translate('common.mobileKnowledgebase.editor.changedElsewhere'));
  }

  const sending = followEntry(draftAtTap, entry);
  changeDraft(entryId, (draft) => saveSent(draft, editsOf(sending)));
  await writeNote(entryId, sending.texts);
  return (draft) => saveSucceeded(draft, translate('common.mobileKnowledgebase.editor.saved'));
}

async function endConfirmation(entryId: string): Promise<void> {
  const confirmation = currentDraft(entryId).status;
  if (confirmation?.kind !== 'success') return;
  await wait(CONFIRMATION_MS);
  if (currentDraft(entryId).status === confirmation) changeDraft(entryId, confirmationEnded);
}

/** Never rejects: the outcome goes to the note's status line. */
export async function saveNote(entryId: string): Promise<void> {
  const draftAtTap = currentDraft(entryId);
  if (draftAtTap.isSaving) return;
  const sessionEnded = sessionSignal();
  changeDraft(entryId, saveStarted);

  const outcome = await send(entryId, draftAtTap).catch((error: unknown) => {
    const text = failureText(error, translate('common.mobileKnowledgebase.editor.saveFailed'));
    return (draft: NoteDraft) => saveFailed(draft, text);
  });
  if (sessionEnded.aborted) return;
  changeDraft(entryId, outcome);
  void endConfirmation(entryId);
}
