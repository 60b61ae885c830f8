import type { ComposerAttachment } from '@/core/uploads/types';

export function hasUploadingAttachments(list: ComposerAttachment[]): boolean {
  return list.some(({ status }) => status === 'uploading');
}

export function hasFailedAttachments(list: ComposerAttachment[]): boolean {
  return list.some(({ status }) => status === 'error');
}
