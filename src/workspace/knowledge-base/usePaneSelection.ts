import { useState } from 'react';
import type { KnowledgebaseEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import { resolveSelectedEntryId } from '@/core/knowledgebase/resolveSelectedEntryId';

/** Which note the editor pane shows. */
export function usePaneSelection(entries: readonly KnowledgebaseEntry[], isTwoPane: boolean) {
  const [chosenId, select] = useState<string | null>(null);
  // Without a choice, a refetch with another first entry would swap the note under the user's hands.
  if (isTwoPane && chosenId === null && entries[0]) select(entries[0].entryId);

  const entryIds = entries.map(({ entryId }) => entryId);
  return { shownId: resolveSelectedEntryId(entryIds, chosenId), select };
}
