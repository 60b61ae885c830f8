import { useState } from 'react';
import { saveNewChatFolder } from '@/api/settings/chatListSettings';
import type { ChatFolder } from '@/core/conversations/types';
import { crypto } from '@/platform/crypto/crypto';

/** Use it in what lives for one opening of a sheet: until a save succeeds, all of its saves are for the same folder. */
export function useSaveNewFolder(): (name: string) => Promise<ChatFolder> {
  const [id, setId] = useState(() => crypto.randomUuid());
  return async (name) => {
    const folder = await saveNewChatFolder(name, id);
    setId(crypto.randomUuid());
    return folder;
  };
}
