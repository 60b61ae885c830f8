import { buildMentionInputValue } from '@/core/mentions/composerMentions';
import type { MentionInputValue } from '@/core/mentions/types';
import { fileContentName } from '@/core/uploads/fileContent';
import type { FileContent } from '@/core/uploads/types';
import type { ComposerDraftInput, ComposerDraftSnapshot } from './types';

/** A slot is empty while its file uploads. */
type AttachmentSlot = FileContent | null | undefined;

export function hasDraftContent(snapshot: ComposerDraftSnapshot | null | undefined): boolean {
  const { promptText, fileContents, pendingUploadCount = 0, mentionValue } = snapshot ?? {};
  return Boolean(
    promptText?.trim() ||
    fileContents?.length ||
    pendingUploadCount > 0 ||
    mentionValue?.plainText.trim() ||
    mentionValue?.mentions.length,
  );
}

export function buildComposerDraftSnapshot(input: ComposerDraftInput): ComposerDraftSnapshot {
  const { text, mentions, fileContents, pendingUploadFileNames } = input;
  const mentionValue = buildMentionInputValue(text, mentions);
  return {
    promptText: mentionValue.plainText,
    mentionValue,
    fileContents,
    pendingUploadCount: pendingUploadFileNames?.length ?? 0,
    pendingUploadFileNames,
  };
}

export function composerHasDraftContent(input: ComposerDraftInput): boolean {
  return hasDraftContent(buildComposerDraftSnapshot(input));
}

/** Two inputs with the same fingerprint make the same parked draft. */
export function draftFingerprint({ text, mentions, fileContents, pendingUploadFileNames = [] }: ComposerDraftInput) {
  const files = fileContents.map(fileContentName);
  return JSON.stringify([text.trim(), mentions.map(({ id }) => id), files, pendingUploadFileNames]);
}

/** @public */
export function resolveCompletedAttachmentSlotCount(slots: readonly AttachmentSlot[]): number {
  return slots.filter(Boolean).length;
}

export function resolveComposerPendingUploadCount(pendingFileCount: number, completedCount: number): number {
  return Math.max(0, pendingFileCount - completedCount);
}

export function resolveComposerSurfaceDraftState(input: {
  composerPlainText: string;
  mentionPlainText?: string;
  mentionValue?: MentionInputValue;
  fileContents: readonly AttachmentSlot[];
  pendingFileCount: number;
}) {
  const { mentionValue, pendingFileCount } = input;
  const plainText = input.composerPlainText.trim() || input.mentionPlainText?.trim() || '';
  const fileContents = input.fileContents.flatMap((slot) => slot ?? []);
  const pendingUploadCount = resolveComposerPendingUploadCount(pendingFileCount, fileContents.length);
  return {
    plainText,
    hasText: plainText !== '',
    hasFiles: pendingFileCount > 0 || fileContents.length > 0,
    pendingUploadCount,
    attachedFileCount: pendingFileCount + fileContents.length,
    hasDraftContent: hasDraftContent({ promptText: plainText, mentionValue, fileContents, pendingUploadCount }),
  };
}
