/** Stands for the new chat, which has no conversation id yet. */
export const CHAT_SETTINGS_DRAFT_KEY = '__draft__';

export function isPersistableConversationId(key: string | null | undefined): boolean {
  return Boolean(key) && key !== CHAT_SETTINGS_DRAFT_KEY;
}
