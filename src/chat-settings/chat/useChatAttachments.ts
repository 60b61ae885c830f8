import { useState } from 'react';
import { toFileMetadata, type PickedFileMetadata, type UploadContext } from '@/core/chat-settings/uploadMetadata';
import { useTranslation } from '@/i18n/useTranslation';
import { crypto } from '@/platform/crypto/crypto';
import { pickers, type PickedFile } from '@/platform/pickers/pickers';

type Options = UploadContext & { onAttach: (files: PickedFileMetadata[]) => void };

const IMAGE_QUALITY = 0.85;

/**
 * Each action ends when its picker has returned and its files are handed on, and rejects when the picker fails.
 * Call it straight from the tap: a browser opens its file dialog only then.
 */
export function useChatAttachments({ onAttach, ...context }: Options) {
  const { t } = useTranslation();
  const [error, setError] = useState<string | null>(null);

  const describeImage = ({ name, uri, mimeType }: PickedFile) =>
    toFileMetadata(
      { filename: name || `photo-${crypto.randomUuid()}.jpg`, uri, mimeType: mimeType ?? 'image/jpeg' },
      context,
    );

  const describeDocument = ({ name, ...file }: PickedFile) =>
    toFileMetadata({ ...file, filename: name || `file-${crypto.randomUuid()}` }, context);

  const attach = (files: PickedFileMetadata[]) => {
    if (files.length > 0) onAttach(files);
  };

  const openCamera = async () => {
    setError(null);
    if (!(await pickers.requestCameraPermission())) return setError(t('common.chat.settings.cameraRefused'));
    attach((await pickers.takePhoto({ quality: IMAGE_QUALITY })).map(describeImage));
  };

  const openPhotos = async () => {
    setError(null);
    if (!(await pickers.requestPhotoLibraryPermission())) return setError(t('common.chat.settings.photosRefused'));
    attach((await pickers.pickPhotos({ quality: IMAGE_QUALITY })).map(describeImage));
  };

  const openFiles = async () => {
    setError(null);
    attach((await pickers.pickDocuments()).map(describeDocument));
  };

  return { error, openCamera, openPhotos, openFiles };
}
