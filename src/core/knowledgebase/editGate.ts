/** The app edits notes as plain text, which would destroy an encrypted note and overwrite a co-author's changes. */
import { holdsEncryptedText } from '@/core/encryption/fieldEnvelope';
import { pathToRoot, type KnowledgebaseEntry } from './knowledgebaseEntry';
import {
  canEditKnowledgebaseEntry,
  isOrganizationKnowledgebaseEntry,
  isWritableSharedKnowledgebaseEntry,
} from './permissions';

export const TEAM_SHARED_ROOT_TAG = 'team_shared_root';

export type EditGateReason = 'encrypted' | 'collaborative';
export type EditGate = { reason: EditGateReason | null; bannerMessage: string | null };

type MaybeEntry = KnowledgebaseEntry | null | undefined;
type Entries = readonly KnowledgebaseEntry[];

const BANNER_MESSAGES: Record<EditGateReason, string> = {
  encrypted: "This note is encrypted and can't be edited from mobile yet.",
  collaborative: "This note is being edited collaboratively and can't be edited from mobile yet.",
};

export function isKnowledgebaseEntryEncrypted({ title, summary, contentMarkdown }: KnowledgebaseEntry): boolean {
  return [title, summary, contentMarkdown].some(holdsEncryptedText);
}

export function isTeamSharedKnowledgebaseTreeEntry(entry: MaybeEntry, entries: Entries): boolean {
  return pathToRoot(entry, entries).some(({ tags }) => tags?.includes(TEAM_SHARED_ROOT_TAG));
}

export function isWritableOrganizationKnowledgebaseEntry(entry: MaybeEntry): boolean {
  return isOrganizationKnowledgebaseEntry(entry) && canEditKnowledgebaseEntry(entry);
}

export function ownerHasWritableSharesKnowledgebaseEntry(entry: MaybeEntry): boolean {
  return entry?.hasWritableShares === true;
}

export function shouldEnableKnowledgebaseCollaboration(entry: MaybeEntry, entries: Entries): boolean {
  return (
    isWritableSharedKnowledgebaseEntry(entry) ||
    isTeamSharedKnowledgebaseTreeEntry(entry, entries) ||
    isWritableOrganizationKnowledgebaseEntry(entry) ||
    ownerHasWritableSharesKnowledgebaseEntry(entry)
  );
}

function gateReason(entry: MaybeEntry, entries: Entries): EditGateReason | null {
  if (entry && isKnowledgebaseEntryEncrypted(entry)) return 'encrypted';
  return shouldEnableKnowledgebaseCollaboration(entry, entries) ? 'collaborative' : null;
}

/** Indexes the whole list: call it when the list changes, not on every key press. */
export function resolveKnowledgebaseEditGate(entry: MaybeEntry, entries: Entries): EditGate {
  const reason = gateReason(entry, entries);
  return { reason, bannerMessage: reason && BANNER_MESSAGES[reason] };
}

/**
 * Beside the gate, a note is locked while it is missing from the list and when it is somebody else's. An
 * organisation's note that isn't shared stays editable: only the server knows its access list's members.
 */
export function resolveEditorAccess(entry: MaybeEntry, entries: Entries) {
  const { reason } = resolveKnowledgebaseEditGate(entry, entries);
  const isReadOnlyShare = entry?.isShared === true && !isWritableSharedKnowledgebaseEntry(entry);
  return { reason, isEditable: Boolean(entry) && reason === null && !isReadOnlyShare };
}
