import { expect, test } from 'vitest';
import { isMeaningfulChatInputDraft, parseChatInputDraft } from '@/core/drafts/chatInputDraft';
import {
  clearAllChatInputDrafts,
  hasAnyMeaningfulChatInputDraft,
  moveChatInputDraft,
  type SessionDraftStore,
} from './sessionDrafts';

test.each([
  ['hello', 'hello', true],
  ['{"plainText":"x"}', '{"plainText":"x"}', true],
  ['{"plainText":" a ","segments":[],"mentions":[]}', ' a ', true],
  ['{"plainText":" ","segments":[{}],"mentions":[]}', ' ', false],
  ['{"plainText":"","segments":[],"mentions":[{}]}', '', true],
  ['{"plainText":"","segments":[],"mentions":[],"pastedContentChips":[{}]}', '', true],
])('%s reads as %j, worth keeping: %s', (stored, text, isMeaningful) => {
  expect(parseChatInputDraft(stored).plainText).toBe(text);
  expect(isMeaningfulChatInputDraft(stored)).toBe(isMeaningful);
});

test("a session store's drafts are moved and cleared without touching anything else", () => {
  const entries = new Map(Object.entries({ 'chatinput.draft.a': 'A', 'chatinput.draft.b': 'B', other: 'kept' }));
  const store: SessionDraftStore = {
    get length() {
      return entries.size;
    },
    key: (index) => [...entries.keys()][index] ?? null,
    getItem: (key) => entries.get(key) ?? null,
    setItem: (key, text) => void entries.set(key, text),
    removeItem: (key) => void entries.delete(key),
  };

  moveChatInputDraft('a', 'a', store);
  moveChatInputDraft('none', 'b', store);
  moveChatInputDraft('a', 'c', store);
  expect(Object.fromEntries(entries)).toEqual({ 'chatinput.draft.b': 'B', 'chatinput.draft.c': 'A', other: 'kept' });
  expect(hasAnyMeaningfulChatInputDraft(store)).toBe(true);

  clearAllChatInputDrafts(store);
  expect([...entries.keys()]).toEqual(['other']);
  expect(hasAnyMeaningfulChatInputDraft(store)).toBe(false);
});
