import { createStore } from 'zustand';
import { sessionSignal } from '@/api/session/sessionSignal';
import { uploadFile, type UploadFileOptions } from '@/api/uploads/uploadFile';
import { CHAT_SETTINGS_DRAFT_KEY } from '@/core/chat-settings/settingsKey';
import { isFromNetwork } from '@/core/portal/networkErrors';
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
import { fileContentName, withOwnId } from '@/core/uploads/fileContent';
import type { ComposerAttachment, ComposerFileMetadata, FileContent } from '@/core/uploads/types';
import { FILE_TOO_LARGE_MESSAGE, isFileTooLargeForUpload } from '@/core/uploads/uploadSizeLimit';
import { insertInOrder } from '@/core/values/insertInOrder';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';
import { announcer } from '@/platform/announcer/announcer';
import { appState } from '@/platform/appState/appState';
import { untilForeground } from '@/platform/appState/foreground';
import { crypto } from '@/platform/crypto/crypto';

type UploadOptions = {
  /** The open chat's id. A new chat has none. */
  conversationId?: () => string | null;
  onUploadError?: (message: string) => void;
};

const isUnfinished = ({ status }: ComposerAttachment) => status !== 'ready';

type ListChange = (list: ComposerAttachment[]) => ComposerAttachment[];

const NO_FILES: ComposerAttachment[] = [];

/**
 * Each chat has its own list. Only the end of the session cancels an upload. Its results are applied by id, in whichever
 * chat the file is by then, and those of a removed attachment find nothing.
 */
export function createUploadsController(options: UploadOptions) {
  const store = createStore<Record<string, ComposerAttachment[]>>(() => ({}));
  const openChat = () => options.conversationId?.() ?? CHAT_SETTINGS_DRAFT_KEY;
  const listOf = (chat = openChat()) => store.getState()[chat] ?? NO_FILES;
  const update = (change: ListChange, chat = openChat()) => store.setState({ [chat]: change(listOf(chat)) });

  /** The files in the order in which they were picked here: each by its id, and once uploaded, by its name in drafts. */
  const picked: string[] = [];

  function updateFile(change: ListChange): void {
    for (const chat of Object.keys(store.getState())) update(change, chat);
  }

  const fail = (id: string, message: string) => updateFile((list) => failAttachmentUpload(list, id, message));
  const isAttached = (id: string) =>
    Object.values(store.getState()).some((list) => list.some((file) => file.id === id));

  /** A phone may end the requests of an app that was left. The file is then sent again when the app is back. */
  async function send(id: string, file: UploadFileOptions): Promise<FileContent> {
    const sessionEnded = sessionSignal();
    let wasLeft = false;
    const stopWatching = appState.subscribe((status) => (wasLeft ||= status === 'background'));
    try {
      return await uploadFile(file);
    } catch (error) {
      if (!wasLeft || !isFromNetwork(error)) throw error;
      await untilForeground(sessionEnded);
      if (sessionEnded.aborted || !isAttached(id)) throw error;
    } finally {
      stopWatching();
    }
    return send(id, file);
  }

  async function upload({ id, metadata }: ComposerAttachment): Promise<void> {
    if (!metadata.uri) return fail(id, translate('common.chat.composer.missingFileLocation'));
    try {
      const result = await send(id, {
        file: { uri: metadata.uri, name: metadata.filename, size: metadata.size, type: metadata.mimeType },
        conversationId: options.conversationId?.(),
        processingMode: metadata.processing_mode,
        quickAnalysis: metadata.quick_analysis === true,
        onProgress: (event) => updateFile((list) => applyUploadProgress(list, id, event)),
      });
      const record = withOwnId(result, id);
      picked[picked.indexOf(id)] = fileContentName(record);
      updateFile((list) => completeAttachmentUpload(list, id, record));
      // A failure speaks for itself.
      if (isAttached(id)) announcer.announce(`${metadata.filename}: ${translate('common.chat.uploads.ready')}`);
    } catch (error) {
      const message = failureText(error, translate('common.chat.uploads.failed'));
      fail(id, message);
      options.onUploadError?.(message);
    }
  }

  const actions = {
    getAttachments: listOf,

    addFiles: (files: ComposerFileMetadata[]): void => {
      const added = files.map((metadata) => createComposerAttachment(crypto.randomUuid(), metadata));
      picked.push(...added.map(({ id }) => id));
      update((list) => [...list, ...added]);
      for (const attachment of added) {
        if (isFileTooLargeForUpload(attachment.metadata.size)) fail(attachment.id, FILE_TOO_LARGE_MESSAGE);
        else void upload(attachment);
      }
    },

    retry: (id: string): void => {
      const attachment = listOf().find((candidate) => candidate.id === id);
      if (attachment?.status !== 'error') return;
      update((list) => resetAttachmentForRetry(list, id));
      void upload(attachment);
    },

    remove: (id: string): void => update((list) => removeAttachment(list, id)),

    clear: (): void => update(() => []),

    /** Replaces the list. */
    restoreFromFileContents: (records: FileContent[]): void =>
      update(() => records.map((record) => createRestoredAttachment(crypto.randomUuid(), record))),

    /** The ready files become these. One that is still on its way keeps its place. */
    showFiles: (records: FileContent[]): void => {
      update((list) => withReadyFiles(list, records, { createId: () => crypto.randomUuid(), picked }));
    },

    /** Without `to`, the files are dropped. */
    move: ({ from, to }: { from: string; to?: string }): void => {
      const files = listOf(from);
      update(() => NO_FILES, from);
      if (to) update((list) => [...list, ...files], to);
    },

    /** Removes the ready files of a chat that isn't open, and returns them sorted into the files of its draft. */
    takeReady: (chat: string, inDraft: FileContent[] = []): FileContent[] => {
      if (chat === openChat()) return inDraft;
      const names = inDraft.map(fileContentName);
      const added = readyFileContents(listOf(chat)).filter((record) => !names.includes(fileContentName(record)));
      update((list) => list.filter(isUnfinished), chat);
      return insertInOrder(inDraft, added, (record) => picked.lastIndexOf(fileContentName(record)));
    },

    buildSendPayload: () => ({
      fileContents: readyFileContents(listOf()),
      files: buildMessageFilesFromAttachments(listOf()),
    }),
  };

  return { store, actions };
}
