/*
 * The drafts of the notes that are open, by entry id, so that a save can only ever reach the note it was sent for.
 *
 * A draft lasts while a screen holds it: its editor, and the tab for the note of its editor pane, also while the window
 * is too narrow for that pane. When the last holder lets go, unsaved edits are dropped. A save that is under way keeps
 * the draft, and if it fails the draft stays until the note is opened again, so that its texts aren't lost.
 */
import { create } from 'zustand';
import { queryClient } from '@/api/queryClient';
import { onSessionEnd } from '@/api/session/sessionCleanup';
import { findEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import { EMPTY_DRAFT, followEntry, type NoteDraft } from '@/core/knowledgebase/noteDraft';
import { knowledgebaseQuery } from '@/workspace/workspaceQueries';

const useDrafts = create<{ drafts: ReadonlyMap<string, NoteDraft> }>(() => ({ drafts: new Map() }));
const holders = new Map<string, number>();

/** The note's draft, caught up with the cached list. */
export function currentDraft(entryId: string): NoteDraft {
  const entry = findEntry(queryClient.getQueryData(knowledgebaseQuery.queryKey), entryId);
  return followEntry(useDrafts.getState().drafts.get(entryId) ?? EMPTY_DRAFT, entry);
}

export function changeDraft(entryId: string, change: (draft: NoteDraft) => NoteDraft): void {
  const draft = change(currentDraft(entryId));
  useDrafts.setState(({ drafts }) => ({ drafts: new Map(drafts).set(entryId, draft) }));
}

export function dropDraftIfUnused(entryId: string): void {
  const drafts = new Map(useDrafts.getState().drafts);
  if (holders.has(entryId) || drafts.get(entryId)?.isSaving) return;
  if (drafts.delete(entryId)) useDrafts.setState({ drafts });
}

/** Returns the function that lets go of the draft. */
export function holdDraft(entryId: string): () => void {
  holders.set(entryId, (holders.get(entryId) ?? 0) + 1);
  return () => {
    const remaining = (holders.get(entryId) ?? 0) - 1;
    if (remaining > 0) holders.set(entryId, remaining);
    else holders.delete(entryId);
    dropDraftIfUnused(entryId);
  };
}

/** Reads the draft as it was last changed; `followEntry` brings its untouched fields up to date. */
export function useDraft<Value>(entryId: string | null, select: (draft: NoteDraft) => Value): Value {
  return useDrafts(({ drafts }) => select(drafts.get(entryId ?? '') ?? EMPTY_DRAFT));
}

onSessionEnd(() => useDrafts.setState({ drafts: new Map() }));
