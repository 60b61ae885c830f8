import { useEffect, useState } from 'react';
import type { KnowledgebaseEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import { hasUnsavedEdits } from '@/core/knowledgebase/noteDraft';
import { resolveSelectedEntryId } from '@/core/knowledgebase/resolveSelectedEntryId';
import { holdDraft, useDraft } from './noteDrafts';

/** Which note the editor pane shows. Its draft is held here, so that it outlasts the pane when the window narrows. */
export function usePaneSelection(entries: readonly KnowledgebaseEntry[], isTwoPane: boolean) {
  const [chosenId, choose] = useState<string | null>(null);
  // Without a choice, a refetch with another first entry would swap the note under the user's hands.
  if (isTwoPane && chosenId === null && entries[0]) choose(entries[0].entryId);

  const [shownId, setShownId] = useState<string | null>(null);
  const isEdited = useDraft(shownId, hasUnsavedEdits);
  const entryIds = entries.map(({ entryId }) => entryId);
  // Only the user's own choice replaces a note with edits, even when that note has left the list.
  const resolvedId = chosenId === null || isEdited ? shownId : resolveSelectedEntryId(entryIds, chosenId);
  if (resolvedId !== shownId) setShownId(resolvedId);

  useEffect(() => (shownId === null ? undefined : holdDraft(shownId)), [shownId]);

  function select(entryId: string): void {
    choose(entryId);
    setShownId(entryId);
  }

  return { shownId, select };
}
