import type { DraftStorageAdapter } from '@/core/drafts/chatInputDraft';

export async function clearChatInputDraftFromAdapter<Key extends string>(
  key: Key,
  adapter: DraftStorageAdapter<Key>,
): Promise<void> {
  await adapter.removeItem(key);
}
