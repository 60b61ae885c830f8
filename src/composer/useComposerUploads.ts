import { useStore } from 'zustand';
import { composerUploads, composerUploadsStore } from './composerUploads';

/** The open chat's attachments and their actions, for a view. */
export function useComposerUploads() {
  return { ...composerUploads, attachments: useStore(composerUploadsStore, () => composerUploads.getAttachments()) };
}
