import { useLayoutEffect, useMemo, useState } from 'react';
import { useStore } from 'zustand';
import { createUploadsController, type UploadOptions } from '@/composer/uploads/createUploadsController';
import { hasSendBlockingAttachments } from '@/core/uploads/attachments';

/** The composer's attachments. Its functions never change their identity and act on the list as it is now. */
export function useComposerUploads(options: UploadOptions = {}) {
  const [{ store, actions, setOptions }] = useState(createUploadsController);
  useLayoutEffect(() => setOptions(options));
  const attachments = useStore(store);
  return useMemo(
    () => ({ ...actions, attachments, hasBlockingUploads: hasSendBlockingAttachments(attachments) }),
    [actions, attachments],
  );
}
