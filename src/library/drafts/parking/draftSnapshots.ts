import type { MaybeConversation } from '@/core/conversations/types';
import { fileContentsFromDraftPayload } from '@/core/drafts/draftFiles';
import type { ComposerDraftSnapshot } from '@/core/drafts/types';
import type { FileContent } from '@/core/uploads/types';
import { asText, isNonEmptyList } from '@/core/values/narrow';
import { isDraftChat } from '@/library/conversations/lifecycle/conversationKinds';
import {
  asStoredDraft,
  mentionInputValueFromDraftPayload,
  pendingUploadLabelsFromDraftPayload,
  type StoredDraft,
} from '@/library/drafts/compose/fromDraftPayload';
import { slimDraftLauncherForCompare } from '@/library/drafts/launcherRestore';

/** Brings the empty parts into one form. */
export function buildComposerSnapshot(input: ComposerDraftSnapshot): ComposerDraftSnapshot {
  const { promptText, mentionValue, fileContents, pendingUploadCount = 0, pendingUploadFileNames, launcher } = input;
  return {
    promptText,
    mentionValue: mentionValue ?? null,
    fileContents: fileContents ?? [],
    ...(pendingUploadCount > 0 && { pendingUploadCount }),
    ...(isNonEmptyList(pendingUploadFileNames) && { pendingUploadFileNames }),
    ...(launcher ? { launcher } : {}),
  };
}

export function composerSnapshotFromDraftPayload(payload: StoredDraft): ComposerDraftSnapshot {
  const pendingUploadFileNames = pendingUploadLabelsFromDraftPayload(payload);
  return {
    promptText: asText(payload.prompt_text) ?? '',
    mentionValue: isNonEmptyList(payload.segments) ? mentionInputValueFromDraftPayload(payload) : null,
    fileContents: fileContentsFromDraftPayload(payload),
    pendingUploadFileNames,
    pendingUploadCount: pendingUploadFileNames.length,
    ...(payload.launcher && { launcher: payload.launcher }),
  };
}

function fileFingerprint({ file_id, metadata }: FileContent): string {
  return file_id ?? `${metadata.source ?? ''}:${metadata.filesize ?? 0}:${metadata.filetype ?? ''}`;
}

/** Two snapshots with the same key make the same draft. The order of their files plays no part. */
export function serializeDraftSnapshot(snapshot: ComposerDraftSnapshot): string {
  return JSON.stringify({
    promptText: snapshot.promptText ?? '',
    mentionPlain: snapshot.mentionValue?.plainText ?? '',
    fileFingerprint: (snapshot.fileContents ?? []).map(fileFingerprint).sort().join('|'),
    pendingUploadCount: snapshot.pendingUploadCount ?? 0,
    pendingUploadNames: (snapshot.pendingUploadFileNames ?? []).filter(Boolean).sort(),
    launcher: slimDraftLauncherForCompare(snapshot.launcher),
  });
}

/** The payload of a draft conversation. Any other conversation has none, whatever its `draft` holds. */
export function storedDraftOf(conversation: MaybeConversation): StoredDraft | undefined {
  return isDraftChat(conversation) ? asStoredDraft(conversation?.draft) : undefined;
}

export function composerSnapshotMatchesStoredDraft(
  conversation: MaybeConversation,
  snapshot: ComposerDraftSnapshot,
): boolean {
  const stored = storedDraftOf(conversation);
  if (!stored) return false;
  return serializeDraftSnapshot(composerSnapshotFromDraftPayload(stored)) === serializeDraftSnapshot(snapshot);
}
