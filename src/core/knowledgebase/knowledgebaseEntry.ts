import { asRecord, asText, finiteNumber, recordsIn, textsIn, type UnknownRecord } from '@/core/values/narrow';

export type LinkedResource = { resourceId?: string; resourceType?: string; label?: string };

/** One note of the knowledge base. Its three texts may hold an encryption envelope, which the app never opens. */
export type KnowledgebaseEntry = {
  entryId: string;
  /** Absent or empty at the root. Parent ids may form a loop. */
  parentEntryId?: string;
  /** "folder" marks a folder. */
  entryType?: string;
  title?: string;
  summary?: string;
  contentMarkdown?: string;
  category?: string;
  tags?: string[];
  sortOrder?: number;
  createdAt?: string;
  updatedAt?: string;
  /** "organization" in the organisation's library; anything else is personal. */
  libraryScope?: string;
  organizationRoot?: boolean;
  /** The note is somebody else's, shared with the user. */
  isShared?: boolean;
  /** "read" (the default), "write", "delete" or "owner". */
  sharePermission?: string;
  /** The user's own note is shared with somebody who may write it. */
  hasWritableShares?: boolean;
  /** The organisation's access list as stored; it is normalised where it is read. */
  orgAcl?: UnknownRecord;
  linkedResources?: LinkedResource[];
};

function readLinkedResource({ resourceId, resourceType, label }: UnknownRecord): LinkedResource {
  return { resourceId: asText(resourceId), resourceType: asText(resourceType), label: asText(label) };
}

function readEntry(entryId: string, entry: UnknownRecord): KnowledgebaseEntry {
  return {
    entryId,
    parentEntryId: asText(entry.parentEntryId),
    entryType: asText(entry.entryType),
    title: asText(entry.title),
    summary: asText(entry.summary),
    contentMarkdown: asText(entry.contentMarkdown),
    category: asText(entry.category),
    tags: textsIn(entry.tags),
    sortOrder: finiteNumber(entry.sortOrder),
    createdAt: asText(entry.createdAt),
    updatedAt: asText(entry.updatedAt),
    libraryScope: asText(entry.libraryScope),
    organizationRoot: Boolean(entry.organizationRoot),
    isShared: entry.isShared === true,
    sharePermission: asText(entry.sharePermission),
    hasWritableShares: entry.hasWritableShares === true,
    orgAcl: asRecord(entry.orgAcl),
    linkedResources: recordsIn(entry.linkedResources).map(readLinkedResource),
  };
}

/** Drops what is no record or has no id. A field of the wrong type counts as absent. */
export function readKnowledgebaseEntries(list: readonly unknown[]): KnowledgebaseEntry[] {
  return recordsIn(list).flatMap((entry) => {
    const entryId = asText(entry.entryId);
    return entryId ? [readEntry(entryId, entry)] : [];
  });
}

export function findEntry(
  entries: readonly KnowledgebaseEntry[] | undefined,
  entryId: string,
): KnowledgebaseEntry | undefined {
  return entries?.find((entry) => entry.entryId === entryId);
}

/** The entry, then its ancestors. The walk ends at the root, at a parent that isn't listed, or where the ids loop. */
export function pathToRoot(
  start: KnowledgebaseEntry | null | undefined,
  entries: readonly KnowledgebaseEntry[],
): KnowledgebaseEntry[] {
  const byId = new Map(entries.map((entry) => [entry.entryId, entry]));
  const path = new Map<string, KnowledgebaseEntry>();
  let entry = start;
  while (entry && !path.has(entry.entryId)) {
    path.set(entry.entryId, entry);
    entry = entry.parentEntryId ? byId.get(entry.parentEntryId) : undefined;
  }
  return [...path.values()];
}
