import { onSessionEnd } from '@/api/session/sessionCleanup';
import { sessionSignal } from '@/api/session/sessionSignal';
import { appState } from '@/platform/appState/appState';
import { logWarning } from '@/platform/log';

const TYPING_PAUSE_MS = 600;

/**
 * Brings the device's copies of typed texts up to date, a moment after typing pauses, and at once when the app is left
 * or the session ends. Create it before the cleanup that empties the texts. A copy that can't be written is tried again
 * with the next one.
 */
export function createTypingCopies(update: (id: string) => Promise<void>, onOutcome: (hasFailed: boolean) => void) {
  const changedIds = new Set<string>();
  let pauseTimer: ReturnType<typeof setTimeout> | undefined;

  async function tryUpdate(id: string): Promise<void> {
    const sessionEnded = sessionSignal();
    try {
      await update(id);
      onOutcome(false);
    } catch (error) {
      logWarning('typingCopies', 'failed to keep a text on the device', error);
      if (sessionEnded.aborted) return;
      changedIds.add(id);
      onOutcome(true);
    }
  }

  function updateNow(): void {
    clearTimeout(pauseTimer);
    const ids = [...changedIds];
    changedIds.clear();
    for (const id of ids) void tryUpdate(id);
  }

  appState.subscribe((status) => {
    if (status !== 'active') updateNow();
  });
  onSessionEnd(updateNow);

  return {
    updateNow,
    textChanged(id: string): void {
      changedIds.add(id);
      clearTimeout(pauseTimer);
      pauseTimer = setTimeout(updateNow, TYPING_PAUSE_MS);
    },
  };
}
