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

const isReady = ({ status }: ComposerAttachment) => status === 'ready';
const isUnfinished = (attachment: ComposerAttachment) => !isReady(attachment);

type ListChange = (list: ComposerAttachment[]) => ComposerAttachment[];

/**
 * Only the end of the session cancels an upload. Its results are applied by id, in whichever chat the file is by then,
 * and those of a removed attachment find nothing.
 */
export function createUploadsController(options: UploadOptions) {
  const store = createStore<ComposerAttachment[]>(() => []);
  /** By chat, the files that weren't ready when it was left. */
  const leftFiles = createStore<Record<string, ComposerAttachment[]>>(() => ({}));
  const leftWith = (chat: string) => leftFiles.getState()[chat] ?? [];
  const setLeft = (chat: string, files: ComposerAttachment[]) => leftFiles.setState({ [chat]: files });
  const update = (change: ListChange) => store.setState(change, true);

  function updateFile(change: ListChange): void {
    update(change);
    const chats = Object.entries(leftFiles.getState()).map(([chat, list]) => [chat, change(list)]);
    leftFiles.setState(Object.fromEntries(chats), true);
  }

  const fail = (id: string, message: string) => updateFile((list) => failAttachmentUpload(list, id, message));

  async function upload({ id, metadata }: ComposerAttachment): Promise<void> {
    if (!metadata.uri) return fail(id, translate('common.chat.composer.missingFileLocation'));
    try {
      const record = await uploadFile({
        file: { uri: metadata.uri, name: metadata.filename, size: metadata.size, type: metadata.mimeType },
        conversationId: options.conversationId?.(),
        processingMode: metadata.processing_mode,
        quickAnalysis: metadata.quick_analysis === true,
        onProgress: (event) => updateFile((list) => applyUploadProgress(list, id, event)),
      });
      updateFile((list) => completeAttachmentUpload(list, id, record));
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

    /** The files that aren't ready stay with the chat that is being left. */
    setAside: (chat: string): void => {
      setLeft(chat, [...leftWith(chat), ...store.getState().filter(isUnfinished)]);
      update((list) => list.filter(isReady));
    },

    bringBack: (chat: string): void => {
      const files = leftWith(chat);
      setLeft(chat, []);
      update((list) => [...list, ...files]);
    },

    /** Without `to`, the files are dropped. */
    moveLeft: ({ from, to }: { from: string; to?: string }): void => {
      if (to) setLeft(to, [...leftWith(to), ...leftWith(from)]);
      setLeft(from, []);
    },

    /** Removes and returns the files that have become ready since their chat was left. */
    takeFinished: (chat: string): FileContent[] => {
      const files = leftWith(chat);
      setLeft(chat, files.filter(isUnfinished));
      return readyFileContents(files);
    },

    buildSendPayload: () => ({
      fileContents: readyFileContents(store.getState()),
      files: buildMessageFilesFromAttachments(store.getState()),
    }),
  };

  return { store, leftFiles, actions };
}
