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
import { appState } from '@/platform/appState/appState';
import { logWarning } from '@/platform/log';
import { dropKeptEdits, keepEdits, loadKeptEdits } from './keptEdits';

type Entries = readonly KnowledgebaseEntry[];

const TYPING_PAUSE_MS = 600;

const useDrafts = create<{ drafts: ReadonlyMap<string, NoteDraft>; hasKeepFailed: boolean }>(() => ({
  drafts: new Map(),
  hasKeepFailed: false,
}));
const draftOf = (entryId: string) => useDrafts.getState().drafts.get(entryId);

/** The notes whose device copy is out of date. */
const changedIds = new Set<string>();
let pauseTimer: ReturnType<typeof setTimeout> | undefined;

async function updateCopy(entryId: string): Promise<void> {
  const sessionEnded = sessionSignal();
  const draft = draftOf(entryId);
  try {
    await (draft && hasUnsavedEdits(draft) ? keepEdits({ entryId, ...draft }) : dropKeptEdits(entryId));
    useDrafts.setState({ hasKeepFailed: false });
  } catch (error) {
    logWarning('noteDrafts', 'failed to keep the edits of a note on the device', error);
    if (sessionEnded.aborted) return;
    changedIds.add(entryId);
    useDrafts.setState({ hasKeepFailed: true });
  }
}

function updateCopies(): void {
  clearTimeout(pauseTimer);
  const ids = [...changedIds];
  changedIds.clear();
  for (const entryId of ids) void updateCopy(entryId);
}

function setDraft(entryId: string, draft: NoteDraft): void {
  const drafts = new Map(useDrafts.getState().drafts);
  const previous = drafts.get(entryId) ?? EMPTY_DRAFT;
  if (isAtRest(draft)) drafts.delete(entryId);
  else drafts.set(entryId, draft);
  useDrafts.setState({ drafts });

  // An editor that closes with its session finds no draft any more, and must not remove the copy that is to stay.
  if (!hasUnsavedEdits(previous) && !hasUnsavedEdits(draft)) return;
  changedIds.add(entryId);
  clearTimeout(pauseTimer);
  pauseTimer = setTimeout(updateCopies, TYPING_PAUSE_MS);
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
  const kept = await loadKeptEdits();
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

appState.subscribe((status) => {
  if (status !== 'active') updateCopies();
});
onSessionEnd(() => {
  updateCopies();
  useDrafts.setState({ drafts: new Map(), hasKeepFailed: false });
});
