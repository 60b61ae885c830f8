/*
 * The drafts of the notes that are edited or being saved, by entry id, so that a save can only ever reach the note it
 * was sent for.
 *
 * A draft with unsaved edits stays until they are saved or given up. The device keeps a copy of them, which is written
 * a moment after typing pauses, and at once when the app is left or the session ends. The person's next session takes
 * it up again.
 */
import { create } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { onSessionEnd } from '@/api/session/sessionCleanup';
import { perSession, sessionSignal } from '@/api/session/sessionSignal';
import { findEntry, type KnowledgebaseEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import { EMPTY_DRAFT, followEntry, hasUnsavedEdits, isAtRest, type NoteDraft } from '@/core/knowledgebase/noteDraft';
import { createTypingCopies } from '@/state/kept/createTypingCopies';
import { keptEdits } from './keptEdits';

type Entries = readonly KnowledgebaseEntry[];

const useDrafts = create<{ drafts: ReadonlyMap<string, NoteDraft>; hasKeepFailed: boolean }>(() => ({
  drafts: new Map(),
  hasKeepFailed: false,
}));
const draftOf = (entryId: string) => useDrafts.getState().drafts.get(entryId);

function updateCopy(entryId: string): Promise<void> {
  const draft = draftOf(entryId);
  if (!draft || !hasUnsavedEdits(draft)) return keptEdits.drop(entryId);
  return keptEdits.keep(entryId, { entryId, texts: draft.texts, setFrom: draft.setFrom });
}
const copies = createTypingCopies(updateCopy, (hasKeepFailed) => useDrafts.setState({ hasKeepFailed }));

function setDraft(entryId: string, draft: NoteDraft): void {
  const drafts = new Map(useDrafts.getState().drafts);
  const previous = drafts.get(entryId) ?? EMPTY_DRAFT;
  if (isAtRest(draft)) drafts.delete(entryId);
  else drafts.set(entryId, draft);
  useDrafts.setState({ drafts });

  // An editor that closes with its session finds no draft any more, and must not remove the copy that is to stay.
  if (!hasUnsavedEdits(previous) && !hasUnsavedEdits(draft)) return;
  copies.textChanged(entryId);
}

/** The note's draft, caught up with the cached list. */
export function currentDraft(entryId: string): NoteDraft {
  const entries = queryClient.getQueryData<Entries>(queryKeys.knowledgebase);
  return followEntry(draftOf(entryId) ?? EMPTY_DRAFT, findEntry(entries, entryId));
}

export function changeDraft(entryId: string, change: (draft: NoteDraft) => NoteDraft): void {
  setDraft(entryId, change(currentDraft(entryId)));
}

/** Edits that the portal holds by now need no copy on the device any more. */
export function notesRead(entries: Entries): void {
  for (const [entryId, draft] of useDrafts.getState().drafts) {
    const next = followEntry(draft, findEntry(entries, entryId));
    if (hasUnsavedEdits(draft) && !hasUnsavedEdits(next)) setDraft(entryId, next);
  }
}

/** Takes up what an earlier session has left on the device, once a session. Never rejects. */
export const restoreDrafts = perSession(async () => {
  const sessionEnded = sessionSignal();
  const kept = await keptEdits.load();
  if (sessionEnded.aborted) return;
  const restored = kept.map(({ entryId, ...texts }) => [entryId, { ...EMPTY_DRAFT, ...texts }] as const);
  useDrafts.setState(({ drafts }) => ({ drafts: new Map([...restored, ...drafts]) }));
});

/** Reads the draft as it was last changed; `followEntry` brings its untouched fields up to date. */
export function useDraft<Value>(entryId: string, select: (draft: NoteDraft) => Value): Value {
  return useDrafts(({ drafts }) => select(drafts.get(entryId) ?? EMPTY_DRAFT));
}

/** The notes that have left the list, while what was written in them is still on this device. */
export function useLostNotes(entries: Entries | undefined): Entries {
  const ids = useDrafts(
    useShallow(({ drafts }) => (entries ? [...drafts.keys()].filter((entryId) => !findEntry(entries, entryId)) : [])),
  );
  return ids.map((entryId) => {
    const draft = draftOf(entryId);
    return { entryId, title: (draft?.discarded ?? draft)?.texts.title };
  });
}

export const useHasKeepFailed = () => useDrafts(({ hasKeepFailed }) => hasKeepFailed);

onSessionEnd(() => useDrafts.setState({ drafts: new Map(), hasKeepFailed: false }));
