import { buildMentionInputValue } from '@/core/mentions/composerMentions';
import { fileContentName } from '@/core/uploads/fileContent';
import type { ComposerDraftInput, ComposerDraftSnapshot } from './types';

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
