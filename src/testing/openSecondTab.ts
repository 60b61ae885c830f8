import { vi } from 'vitest';
import { fakeKeyValueStore } from '@/platform/keyValueStore/keyValueStore.fake';
import { fakeSecureStore } from '@/platform/secureStore/secureStore.fake';

/** Another tab of the same browser: its modules are loaded afresh, and it shares only the device's stores. */
export async function loadSecondTab() {
  vi.resetModules();
  const [{ fakeKeyValueStore: ownKeys }, { fakeSecureStore: ownSecrets }, screen] = await Promise.all([
    import('@/platform/keyValueStore/keyValueStore.fake'),
    import('@/platform/secureStore/secureStore.fake'),
    import('./openChatScreen'),
  ]);
  for (const [own, shared] of [
    [ownKeys, fakeKeyValueStore],
    [ownSecrets, fakeSecureStore],
  ] as const) {
    Object.defineProperty(own, 'entries', {
      get: () => shared.entries,
      set(entries: Map<string, string>) {
        shared.entries = entries;
      },
    });
  }
  return screen;
}
