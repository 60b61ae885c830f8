import { isKnowledgebaseEntryEncrypted } from '@/core/knowledgebase/editGate';
import type { KnowledgebaseEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import {
  canEditKnowledgebaseEntry,
  isOrganizationKnowledgebaseEntry,
  isWritableSharedKnowledgebaseEntry,
} from '@/core/knowledgebase/permissions';

export function canTrashKnowledgebaseEntry(entry?: KnowledgebaseEntry | null): boolean {
  return canEditKnowledgebaseEntry(entry);
}

export function canPermanentlyDeleteKnowledgebaseEntry(entry?: KnowledgebaseEntry | null): boolean {
  if (!entry?.isShared) return canEditKnowledgebaseEntry(entry);
  return entry.sharePermission === 'delete' || entry.sharePermission === 'owner';
}

/** Only `libraryScope` rules out an organisation's note here, not `organizationRoot`. */
export function isKnowledgebaseEncryptionEligibleScope(entry?: KnowledgebaseEntry | null): boolean {
  return entry?.libraryScope !== 'organization' && !isWritableSharedKnowledgebaseEntry(entry);
}

export function isOwnedUnencryptedPersonalKnowledgebaseEntry(entry?: KnowledgebaseEntry | null): boolean {
  if (!entry || entry.isShared) return false;
  return !isOrganizationKnowledgebaseEntry(entry) && !isKnowledgebaseEntryEncrypted(entry);
}
