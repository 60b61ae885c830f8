/** Text drafts for hosts that keep them in a browser session's store. A store that fails counts as empty. */
import { isMeaningfulChatInputDraft } from '@/core/drafts/chatInputDraft';

export type SessionDraftStore = {
  readonly length: number;
  key(index: number): string | null;
  getItem(key: string): string | null;
  setItem(key: string, text: string): void;
  removeItem(key: string): void;
};

export const CHAT_INPUT_DRAFT_KEY_PREFIX = 'chatinput.draft.';

export function getChatInputDraftKey(id: string): string {
  return CHAT_INPUT_DRAFT_KEY_PREFIX + id;
}

/** Runs an operation on a session store, and returns nothing when the store throws. */
export function attempt<Result>(operation: () => Result): Result | undefined {
  try {
    return operation();
  } catch {
    return undefined;
  }
}

function draftKeys(store: SessionDraftStore): string[] {
  const keys = Array.from({ length: store.length }, (_, index) => store.key(index) ?? '');
  return keys.filter((key) => key.startsWith(CHAT_INPUT_DRAFT_KEY_PREFIX));
}

export function hasAnyMeaningfulChatInputDraft(store: SessionDraftStore): boolean {
  return attempt(() => draftKeys(store).some((key) => isMeaningfulChatInputDraft(store.getItem(key)))) ?? false;
}

export function clearChatInputDraft(id: string, store: SessionDraftStore): void {
  attempt(() => store.removeItem(getChatInputDraftKey(id)));
}

export function clearAllChatInputDrafts(store: SessionDraftStore): void {
  attempt(() => draftKeys(store).forEach((key) => store.removeItem(key)));
}

export function moveChatInputDraft(fromId: string, toId: string, store: SessionDraftStore): void {
  if (!fromId || !toId || fromId === toId) return;
  attempt(() => {
    const text = store.getItem(getChatInputDraftKey(fromId));
    if (text !== null) store.setItem(getChatInputDraftKey(toId), text);
    store.removeItem(getChatInputDraftKey(fromId));
  });
}
