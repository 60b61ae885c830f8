import { hasDraftContent } from '@/core/drafts/draftContent';
import type { MentionInputValue } from '@/core/mentions/types';
import type { FileContent } from '@/core/uploads/types';

/** A slot is empty while its file uploads. */
type AttachmentSlot = FileContent | null | undefined;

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
