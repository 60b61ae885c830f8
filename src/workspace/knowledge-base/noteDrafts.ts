/*
 * The drafts of the notes that are edited or being saved, by entry id, so that a save can only ever reach the note it
 * was sent for. A draft with unsaved edits stays until they are saved or given up, also for the person's next session.
 */
import { useShallow } from 'zustand/react/shallow';
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { findEntry, type KnowledgebaseEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import {
  EMPTY_DRAFT,
  followEntry,
  hasUnsavedEdits,
  isAtRest,
  type NoteDraft,
  type NoteTexts,
} from '@/core/knowledgebase/noteDraft';
import { asRecord, asText } from '@/core/values/narrow';
import { deviceKeyPrefixes } from '@/platform/keyValueStore/deviceKeys';
import { createPersistedForms } from '@/state/forms/createPersistedForms';

type Entries = readonly KnowledgebaseEntry[];

function readTexts(value: unknown): NoteTexts {
  const { title, summary, contentMarkdown } = asRecord(value) ?? {};
  return { title: asText(title) ?? '', summary: asText(summary) ?? '', contentMarkdown: asText(contentMarkdown) ?? '' };
}

const drafts = createPersistedForms<NoteDraft>({
  prefix: deviceKeyPrefixes.noteEdits,
  read: ({ texts, setFrom }) => ({ ...EMPTY_DRAFT, texts: readTexts(texts), setFrom: readTexts(setFrom) }),
  isWorthKeeping: hasUnsavedEdits,
  readStored: () => queryClient.invalidateQueries({ queryKey: queryKeys.knowledgebase }),
});

/** The note's draft, caught up with the cached list. */
export function currentDraft(entryId: string): NoteDraft {
  const entries = queryClient.getQueryData<Entries>(queryKeys.knowledgebase);
  return followEntry(drafts.get(entryId) ?? EMPTY_DRAFT, findEntry(entries, entryId));
}

export function changeDraft(entryId: string, change: (draft: NoteDraft) => NoteDraft): void {
  const draft = change(currentDraft(entryId));
  drafts.change(entryId, isAtRest(draft) ? undefined : draft);
}

/** Edits that the portal holds by now need no copy on the device any more. */
export function notesRead(entries: Entries): void {
  for (const [entryId, draft] of drafts.useStore.getState().forms) {
    const next = followEntry(draft, findEntry(entries, entryId));
    if (hasUnsavedEdits(draft) && !hasUnsavedEdits(next)) drafts.end(entryId, draft);
  }
}

/** Takes up what an earlier session or another browser tab has left on the device. Never rejects. */
export const loadDrafts = drafts.load;

/** Reads the draft as it was last changed; `followEntry` brings its untouched fields up to date. */
export function useDraft<Value>(entryId: string, select: (draft: NoteDraft) => Value): Value {
  return drafts.useStore(({ forms }) => select(forms.get(entryId) ?? EMPTY_DRAFT));
}

/**
 * The draft for the editor. A save changes the draft and the cached list at once, but observers of the list hear of it
 * later. With the entry that they hold, a field would show its old text for a moment, and lose its caret and undo history.
 */
export function useEditedDraft(entryId: string): NoteDraft {
  drafts.useForms();
  return currentDraft(entryId);
}

/** The notes that have left the list, while what was written in them is still on this device. */
export function useLostNotes(entries: Entries | undefined): Entries {
  const ids = drafts.useStore(
    useShallow(({ forms }) => (entries ? [...forms.keys()].filter((entryId) => !findEntry(entries, entryId)) : [])),
  );
  return ids.map((entryId) => {
    const draft = drafts.get(entryId);
    return { entryId, title: (draft?.discarded ?? draft)?.texts.title };
  });
}

export const useIsDeviceFull = () => drafts.useStore(({ isDeviceFull }) => isDeviceFull);
