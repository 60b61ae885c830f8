/*
 * The one writer of the account settings.
 *
 * The document is read and saved whole and carries no version, so a save built on an older copy silently
 * undoes whatever was saved since, here or in the web portal. Therefore callers hand over a change, never
 * a document, and each change waits for its turn, reads afresh, is applied to that copy and saved. What a newer portal
 * keeps in it beyond what this app knows stays.
 *
 * A failure, or 30 s without an answer, rejects that one change; the next goes on. A change belongs to the
 * session in which it was made: after a sign-out it is neither read nor saved.
 */
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { createSerialQueue } from '@/api/serialQueue';
import { requireSession, sessionSignal } from '@/api/session/sessionSignal';
import type { SettingsDocument } from '@/core/settings/types';
import { keepUnknownSettings } from './keepUnknownSettings';
import { fetchSettings, saveSettings } from './settingsEndpoint';

/** Pure: returns the document to save for the one just read. */
export type SettingsChange = (current: SettingsDocument) => SettingsDocument;

const writes = createSerialQueue();

const entry = { queryKey: queryKeys.settings };

function publish(saved: SettingsDocument): void {
  queryClient.setQueryData(queryKeys.settings, saved);
  // A screen's read that is under way may have been answered before the save, and would bring the old values back.
  if (queryClient.isFetching(entry)) void queryClient.refetchQueries(entry);
}

/** Returns the portal's answer, nothing when that was empty. The cached settings hold the change by then. */
export async function updateSettings(change: SettingsChange): Promise<SettingsDocument | undefined> {
  const sessionEnded = sessionSignal();
  const answer = await writes.run('settings', async () => {
    requireSession(sessionEnded);
    const current = await fetchSettings();
    requireSession(sessionEnded);
    const changed = keepUnknownSettings(current, change(current));
    const saved = await saveSettings(changed).catch((error: unknown) => {
      // If only the answer got lost, the change is stored.
      if (!sessionEnded.aborted) void queryClient.invalidateQueries(entry);
      throw error;
    });
    if (!sessionEnded.aborted) publish(saved ?? changed);
    return saved;
  });
  // An empty answer doesn't tell what is stored now.
  if (!answer && !sessionEnded.aborted) await queryClient.refetchQueries(entry);
  return answer;
}
