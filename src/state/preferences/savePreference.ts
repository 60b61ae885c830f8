import { queryClient } from '@/api/queryClient';
import { sessionSignal } from '@/api/session/sessionSignal';
import { persistAccountSetting } from '@/api/settings/accountSettings';
import { settingsQuery } from '@/api/sharedQueries';

/** Once this has resolved, no reader of the cached settings sees the old value again. */
export async function savePreference(key: 'darkMode' | 'preferredLanguage', value: string): Promise<void> {
  const sessionEnded = sessionSignal();
  await persistAccountSetting(key, value);
  if (sessionEnded.aborted) return;

  const { queryKey } = settingsQuery;
  // A read that is under way may have been answered before the save.
  await queryClient.cancelQueries({ queryKey });
  queryClient.setQueryData(queryKey, (settings) => settings && { ...settings, [key]: value });
  void queryClient.invalidateQueries({ queryKey });
}
