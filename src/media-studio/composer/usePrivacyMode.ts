import { useEffect } from 'react';
import type { MediaPrivacyMode } from '@/core/media/forms/promptInput';
import { deviceKeys } from '@/platform/keyValueStore/deviceKeys';
import { readPreference, writePreference } from '@/platform/keyValueStore/devicePreferences';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';
import { useAppStore } from '@/state/useAppStore';

/** "Privacy first" holds wherever a song's lyrics show again: after a restart and in other browser tabs. */
export function usePrivacyMode() {
  const selected = useAppStore((store) => store.mediaPrivacyMode);
  const setMode = useAppStore((store) => store.setMediaPrivacyMode);

  useEffect(() => {
    // Only the user switches the mode off in a tab. A change from elsewhere can only switch it on.
    const takeUp = () =>
      void readPreference(deviceKeys.mediaPrivacyMode).then((kept) => kept && setMode('privacy-first'));
    takeUp();
    return keyValueStore.subscribe(takeUp);
  }, [setMode]);

  function onSelect(mode: MediaPrivacyMode): void {
    setMode(mode);
    void writePreference(deviceKeys.mediaPrivacyMode, mode === 'privacy-first' ? mode : null);
  }
  return { selected, onSelect };
}
