import { vi } from 'vitest';
import { fakePlaces, fakeBrowserTabs } from '@/platform/browserTabs/browserTabs.fake';
import { fakeKeyValueStore, fakeStoreListeners } from '@/platform/keyValueStore/keyValueStore.fake';
import { fakeSecureStore } from '@/platform/secureStore/secureStore.fake';

/** From now on both records have one value in `field`. */
function share<Field extends string>(field: Field, own: Record<Field, unknown>, shared: Record<Field, unknown>): void {
  Object.defineProperty(own, field, {
    get: () => shared[field],
    set(value: unknown) {
      shared[field] = value;
    },
  });
}

/** Another tab of the same browser: its modules are loaded afresh, and it shares only the device's stores and the locks. */
export async function loadSecondTab() {
  vi.resetModules();
  const [ownKeys, ownSecrets, ownTabs] = await Promise.all([
    import('@/platform/keyValueStore/keyValueStore.fake'),
    import('@/platform/secureStore/secureStore.fake'),
    import('@/platform/browserTabs/browserTabs.fake'),
  ]);
  share('entries', ownKeys.fakeKeyValueStore, fakeKeyValueStore);
  share('all', ownKeys.fakeStoreListeners, fakeStoreListeners);
  share('entries', ownSecrets.fakeSecureStore, fakeSecureStore);
  share('locks', ownTabs.fakeBrowserTabs, fakeBrowserTabs);
  share('taken', ownTabs.fakePlaces, fakePlaces);
  // This comes last, since a tab looks for its place as it loads.
  return import('./openChatScreen');
}
