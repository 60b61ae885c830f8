import type { ExpoConfig } from 'expo/config';
import { CodeGenerator, withAppDelegate } from 'expo/config-plugins';

/**
 * An iPhone keeps answers on its disk, with the tokens that were sent for them. They would outlast a sign-out and a
 * deleted account, and `fetch` has no say in it there.
 */
const NO_CACHE = '    URLCache.shared = URLCache(memoryCapacity: 0, diskCapacity: 0, directory: nil)';

/** Sets in the native project what Expo has no options for. */
export function withIosProject(config: ExpoConfig): ExpoConfig {
  return withAppDelegate(config, (mod) => {
    mod.modResults.contents = CodeGenerator.mergeContents({
      src: mod.modResults.contents,
      newSrc: NO_CACHE,
      tag: 'no-cache',
      anchor: /let delegate = ReactNativeDelegate\(\)/,
      offset: 0,
      comment: '//',
    }).contents;
    return mod;
  });
}
