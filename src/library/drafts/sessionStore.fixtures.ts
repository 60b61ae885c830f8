import type { SessionDraftStore } from './sessionDrafts';

export function sessionStore(entries: Record<string, string> = {}): SessionDraftStore {
  const texts = new Map(Object.entries(entries));
  return {
    get length() {
      return texts.size;
    },
    key: (index) => [...texts.keys()][index] ?? null,
    getItem: (key) => texts.get(key) ?? null,
    setItem: (key, text) => void texts.set(key, text),
    removeItem: (key) => void texts.delete(key),
  };
}

function refuse(): never {
  throw new Error('The store is blocked.');
}

export const BLOCKED_STORE: SessionDraftStore = {
  length: 0,
  key: refuse,
  getItem: refuse,
  setItem: refuse,
  removeItem: refuse,
};
