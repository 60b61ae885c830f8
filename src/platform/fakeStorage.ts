import { defineFake } from './fakes';

export type StorageOperation = 'get' | 'set' | 'remove';

/** What the fakes of the two stores share: entries in memory, and a hook that can fail or hold up any operation. */
export function defineFakeStorage() {
  const state = defineFake(() => ({
    entries: new Map<string, string>(),
    /** Runs before each operation: throw to fail it, return a promise to delay it. */
    before: (_operation: StorageOperation, _key: string): void | Promise<void> => undefined,
  }));

  const storage = {
    async get(key: string) {
      await state.before('get', key);
      return state.entries.get(key) ?? null;
    },
    async set(key: string, value: string) {
      await state.before('set', key);
      state.entries.set(key, value);
    },
    async remove(key: string) {
      await state.before('remove', key);
      state.entries.delete(key);
    },
  };
  return { state, storage };
}
