import type { KnowledgebaseEntry } from './knowledgebaseEntry';

const WRITABLE_PERMISSIONS = new Set(['write', 'delete', 'owner']);

export function isOrganizationKnowledgebaseEntry(entry?: KnowledgebaseEntry | null): boolean {
  return entry?.libraryScope === 'organization' || Boolean(entry?.organizationRoot);
}

export function isWritableSharedKnowledgebaseEntry(entry?: KnowledgebaseEntry | null): boolean {
  return entry?.isShared === true && WRITABLE_PERMISSIONS.has(entry.sharePermission ?? 'read');
}

export function canEditKnowledgebaseEntry(entry?: KnowledgebaseEntry | null): boolean {
  if (!entry) return false;
  return entry.isShared ? isWritableSharedKnowledgebaseEntry(entry) : !isOrganizationKnowledgebaseEntry(entry);
}
