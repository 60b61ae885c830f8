/*
 * The portal takes all three texts of a note at once, and the cached list may be hours old. So a save first reads the
 * list afresh, asks the edit gate again, and sends each field that the user didn't touch as the portal holds it now.
 *
 * Where an edited field has been changed elsewhere, the save sends nothing and says so. Saving once more replaces that
 * version, but none that has come after it.
 */
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { requireSession, sessionSignal } from '@/api/session/sessionSignal';
import { resolveEditorAccess } from '@/core/knowledgebase/editGate';
import { findEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import { followEntry, isChangedElsewhere, saveSucceeded, textsOf, versionKnown } from '@/core/knowledgebase/noteDraft';
import { translate } from '@/i18n/translate';
import { changeDraft, currentDraft, loadDrafts } from './noteDrafts';
import { readNotes, writeNote } from './noteList';

/**
 * Returns false for a note that can't be saved any more. The editor shows why. Any other failure throws, for
 * `useAction` to show.
 */
export async function saveNote(entryId: string): Promise<boolean> {
  const sessionEnded = sessionSignal();
  const draftAtTap = currentDraft(entryId);
  const entries = await readNotes();
  requireSession(sessionEnded);
  queryClient.setQueryData(queryKeys.knowledgebase, entries);

  const entry = findEntry(entries, entryId);
  if (!entry || !resolveEditorAccess(entry, entries).isEditable) return false;
  if (isChangedElsewhere(draftAtTap, entry)) {
    changeDraft(entryId, (draft) => versionKnown(draft, textsOf(entry)));
    throw new Error(translate('common.mobileKnowledgebase.editor.changedElsewhere'));
  }

  const { texts } = followEntry(draftAtTap, entry);
  changeDraft(entryId, (draft) => versionKnown(draft, draftAtTap.texts));
  await writeNote(entryId, texts, () => {
    if (sessionEnded.aborted) return;
    changeDraft(entryId, (draft) => saveSucceeded(draft, draftAtTap));
    // This also writes the draft to the device at once. A later write could replace what was typed in another browser
    // tab meanwhile.
    void loadDrafts();
  });
  return true;
}
