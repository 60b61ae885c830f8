import { useState } from 'react';
import { saveNewChatFolder } from '@/api/settings/chatListSettings';
import type { ChatFolder } from '@/core/conversations/types';
import { crypto } from '@/platform/crypto/crypto';

/**
 * All tries until one succeeds are for the same folder, so a retry makes no second one. Use it in a component that is
 * mounted anew with each opening of a sheet.
 */
export function useSaveNewFolder(): (name: string) => Promise<ChatFolder> {
  const [id, setId] = useState(() => crypto.randomUuid());
  return async (name) => {
    const folder = await saveNewChatFolder(name, id);
    setId(crypto.randomUuid());
    return folder;
  };
}
