/*
 * The list of notes as the portal holds it. Reads and saves overlap: a read that was sent before a save had ended may
 * bring the old texts, and one that was sent before another may be answered after it. Neither may take the list back.
 */
import { isNotFound } from '@/api/client/ApiError';
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { fetchKnowledgebaseEntries, updateKnowledgebaseEntry } from '@/api/services/workspace';
import { perSession } from '@/api/session/sessionSignal';
import type { KnowledgebaseEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import type { NoteTexts } from '@/core/knowledgebase/noteDraft';
import { loadDrafts, notesRead } from './noteDrafts';

type Entries = KnowledgebaseEntry[];

/** Reads are numbered as they are sent. */
const session = perSession(() => ({
  lastSent: 0,
  newest: { number: 0, entries: [] as Entries },
  saves: new Map<string, { texts: NoteTexts; sentBefore: number }>(),
}));

const changeCachedNotes = (change: (notes: Entries) => Entries) =>
  queryClient.setQueryData<Entries>(queryKeys.knowledgebase, (notes) => notes && change(notes));

/** Returns the newest list that is known. By then the edits that the device has kept are in their drafts. */
export async function readNotes(): Promise<Entries> {
  const current = session();
  current.lastSent += 1;
  const number = current.lastSent;
  const [entries] = await Promise.all([fetchKnowledgebaseEntries(), loadDrafts()]);
  if (number > current.newest.number) current.newest = { number, entries };

  const notes = current.newest.entries.map((entry) => {
    const save = current.saves.get(entry.entryId);
    return save && current.newest.number <= save.sentBefore ? { ...entry, ...save.texts } : entry;
  });
  notesRead(notes);
  return notes;
}

/**
 * Saves a note's texts, also in the cached list, or removes the note there if it turns out to be gone. Fields without
 * edits follow that list, so the draft has to learn of the save first, in `onSaved`.
 */
export async function writeNote(entryId: string, texts: NoteTexts, onSaved: () => void): Promise<void> {
  const current = session();
  try {
    await updateKnowledgebaseEntry(entryId, texts);
  } catch (error) {
    if (isNotFound(error)) changeCachedNotes((notes) => notes.filter((entry) => entry.entryId !== entryId));
    throw error;
  }
  current.saves.set(entryId, { texts, sentBefore: current.lastSent });
  onSaved();
  changeCachedNotes((notes) => notes.map((entry) => (entry.entryId === entryId ? { ...entry, ...texts } : entry)));
}
