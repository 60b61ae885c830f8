import { createStore } from 'zustand';
import { uploadFile } from '@/api/uploads/uploadFile';
import {
  applyUploadProgress,
  buildMessageFilesFromAttachments,
  completeAttachmentUpload,
  createComposerAttachment,
  createRestoredAttachment,
  failAttachmentUpload,
  readyFileContents,
  removeAttachment,
  resetAttachmentForRetry,
  withReadyFiles,
} from '@/core/uploads/attachments';
import type { ComposerAttachment, ComposerFileMetadata, FileContent } from '@/core/uploads/types';
import { FILE_TOO_LARGE_MESSAGE, isFileTooLargeForUpload } from '@/core/uploads/uploadSizeLimit';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';
import { crypto } from '@/platform/crypto/crypto';

type UploadOptions = {
  /** Called when an upload starts. A new chat has no id. */
  conversationId?: () => string | null;
  onUploadError?: (message: string) => void;
};

/** Nothing cancels an upload. Its results are applied by id, so those of a removed attachment find nothing. */
export function createUploadsController(options: UploadOptions) {
  const store = createStore<ComposerAttachment[]>(() => []);
  const update = (change: (list: ComposerAttachment[]) => ComposerAttachment[]) => store.setState(change, true);
  const fail = (id: string, message: string) => update((list) => failAttachmentUpload(list, id, message));

  async function upload({ id, metadata }: ComposerAttachment): Promise<void> {
    if (!metadata.uri) return fail(id, translate('common.chat.composer.missingFileLocation'));
    try {
      const record = await uploadFile({
        file: { uri: metadata.uri, name: metadata.filename, size: metadata.size, type: metadata.mimeType },
        conversationId: options.conversationId?.(),
        processingMode: metadata.processing_mode,
        quickAnalysis: metadata.quick_analysis === true,
        onProgress: (event) => update((list) => applyUploadProgress(list, id, event)),
      });
      update((list) => completeAttachmentUpload(list, id, record));
    } catch (error) {
      const message = failureText(error, translate('common.chat.uploads.failed'));
      fail(id, message);
      options.onUploadError?.(message);
    }
  }

  const actions = {
    getAttachments: (): ComposerAttachment[] => store.getState(),

    addFiles: (files: ComposerFileMetadata[]): void => {
      const added = files.map((metadata) => createComposerAttachment(crypto.randomUuid(), metadata));
      update((list) => [...list, ...added]);
      for (const attachment of added) {
        if (isFileTooLargeForUpload(attachment.metadata.size)) fail(attachment.id, FILE_TOO_LARGE_MESSAGE);
        else void upload(attachment);
      }
    },

    retry: (id: string): void => {
      const attachment = store.getState().find((candidate) => candidate.id === id);
      if (attachment?.status !== 'error') return;
      update((list) => resetAttachmentForRetry(list, id));
      void upload(attachment);
    },

    remove: (id: string): void => update((list) => removeAttachment(list, id)),

    clear: (): void => update(() => []),

    /**
     * Replaces the list. With `keepAdded`, for a draft that arrives late, the files picked meanwhile stay behind
     * it.
     */
    restoreFromFileContents: (records: FileContent[], { keepAdded = false } = {}): void => {
      const restored = records.map((record) => createRestoredAttachment(crypto.randomUuid(), record));
      update((list) => (keepAdded ? [...restored, ...list] : restored));
    },

    /** The ready files become these. One that is still on its way stays behind them. */
    showFiles: (records: FileContent[]): void => {
      update((list) => withReadyFiles(list, records, () => crypto.randomUuid()));
    },

    buildSendPayload: () => ({
      fileContents: readyFileContents(store.getState()),
      files: buildMessageFilesFromAttachments(store.getState()),
    }),
  };

  return { store, actions };
}
