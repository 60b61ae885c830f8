import type { KnowledgebaseEntry, LinkedResource } from '@/core/knowledgebase/knowledgebaseEntry';
import { isOrganizationKnowledgebaseEntry } from '@/core/knowledgebase/permissions';
import { parseTime } from '@/core/time/parseTime';

export type KnowledgebaseFilesSort = 'added-desc' | 'type-name';

/** One resource together with the knowledge base entry that links it. */
export type LinkedResourceRow = {
  resource: LinkedResource;
  entryId: string;
  entryTitle: string;
  entryUpdatedAt: string;
  entryScope: 'organization' | 'personal';
  /** The position among all of the entry's resources, also those without an id. */
  resourceIndex: number;
};

export function parseKnowledgebaseFilesSort(value: unknown): KnowledgebaseFilesSort {
  return value === 'type-name' ? 'type-name' : 'added-desc';
}

export function flattenLinkedResources(entries: readonly KnowledgebaseEntry[]): LinkedResourceRow[] {
  return entries.flatMap((entry) =>
    (entry.linkedResources ?? [])
      .map((resource, resourceIndex): LinkedResourceRow => ({
        resource,
        entryId: entry.entryId,
        entryTitle: entry.title?.trim() || 'Untitled note',
        entryUpdatedAt: entry.updatedAt || entry.createdAt || '',
        entryScope: isOrganizationKnowledgebaseEntry(entry) ? 'organization' : 'personal',
        resourceIndex,
      }))
      .filter(({ resource }) => resource.resourceId),
  );
}

function compareNewestFirst(a: LinkedResourceRow, b: LinkedResourceRow): number {
  return (parseTime(b.entryUpdatedAt) ?? 0) - (parseTime(a.entryUpdatedAt) ?? 0) || b.resourceIndex - a.resourceIndex;
}

function compareTypeAndName({ resource: a }: LinkedResourceRow, { resource: b }: LinkedResourceRow): number {
  const name = ({ label, resourceId }: LinkedResource) => (label || resourceId || '').toLowerCase();
  return (
    (a.resourceType ?? '').localeCompare(b.resourceType ?? '') ||
    name(a).localeCompare(name(b)) ||
    (a.resourceId ?? '').localeCompare(b.resourceId ?? '')
  );
}

export function sortLinkedResourceRows<Row extends LinkedResourceRow>(
  rows: readonly Row[],
  sort?: KnowledgebaseFilesSort,
): Row[] {
  return [...rows].sort(sort === 'type-name' ? compareTypeAndName : compareNewestFirst);
}
