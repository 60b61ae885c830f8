import { createMentionInputValueFromText } from '@/core/mentions/mentionInputValue';
import type { MentionInputValue } from '@/core/mentions/types';
import { isNonEmptyList, isRecord } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';

/** Its failures reach the caller of the functions below. */
export type DraftStorageAdapter<Key extends string = string> = {
  getItem: (key: Key) => Promise<string | null | undefined>;
  setItem: (key: Key, text: string) => Promise<void>;
  removeItem: (key: Key) => Promise<void>;
};

export function serializeChatInputDraft({
  plainText,
  segments,
  mentions,
  pastedContentChips,
}: MentionInputValue): string {
  return JSON.stringify({
    plainText,
    segments,
    mentions,
    ...(pastedContentChips?.length ? { pastedContentChips } : {}),
  });
}

function isStoredInputValue(value: unknown): value is MentionInputValue {
  return (
    isRecord(value) &&
    typeof value.plainText === 'string' &&
    Array.isArray(value.segments) &&
    Array.isArray(value.mentions)
  );
}

/** Whatever is not a stored record is somebody's text, even when it happens to be JSON. */
export function parseChatInputDraft(text: string): MentionInputValue {
  const value = parseJson(text);
  return isStoredInputValue(value) ? value : createMentionInputValueFromText(text);
}

export function isMeaningfulChatInputDraft(text: string | null | undefined): boolean {
  const { plainText, mentions, pastedContentChips } = parseChatInputDraft(text ?? '');
  return plainText.trim() !== '' || mentions.length > 0 || isNonEmptyList(pastedContentChips);
}

/** A draft without content removes the stored one. */
export async function saveChatInputDraftToAdapter<Key extends string>(
  key: Key,
  value: MentionInputValue,
  adapter: DraftStorageAdapter<Key>,
): Promise<void> {
  const text = serializeChatInputDraft(value);
  await (isMeaningfulChatInputDraft(text) ? adapter.setItem(key, text) : adapter.removeItem(key));
}

export async function loadChatInputDraftFromAdapter<Key extends string>(
  key: Key,
  adapter: DraftStorageAdapter<Key>,
): Promise<MentionInputValue | null> {
  const text = await adapter.getItem(key);
  return text ? parseChatInputDraft(text) : null;
}
