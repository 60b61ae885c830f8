import { cacheFiles } from '@/platform/files/cacheFiles';
import { logWarning } from '@/platform/log';
import { renewSessionSignal } from './sessionSignal';

/*
 * Features say here what they hold for a session or for an account; the session provider runs it
 * without knowing any of them. Register where the state is created: at module level for a store,
 * in an effect for a screen.
 */

type Cleanup = () => unknown;

function createCleanups(failureMessage: string) {
  const cleanups = new Set<Cleanup>();
  return {
    register: (cleanup: Cleanup): (() => void) => {
      cleanups.add(cleanup);
      return () => void cleanups.delete(cleanup);
    },
    /** Starts all of them at once, in the order of registration. One that fails stops no other. */
    run: async (): Promise<void> => {
      await Promise.all(
        Array.from(cleanups, async (cleanup) => {
          try {
            await cleanup();
          } catch (error) {
            logWarning('session', failureMessage, error);
          }
        }),
      );
    },
  };
}

const sessionEnd = createCleanups('A cleanup at the end of the session failed');
const accountChange = createCleanups('A reset for the new account failed');

/**
 * Runs on sign-out and on every forced logout, while the screens and the server-state cache are still
 * there: the moment to stop what runs and to save what was typed. Nobody waits for it, and it may run
 * more than once. Returns the function that unregisters.
 */
export const onSessionEnd = sessionEnd.register;

/** Ends the session in memory. The cleanups start first, so that texts are saved before `sessionSignal` fires. */
export function runSessionEndCleanups(): Promise<void> {
  const done = sessionEnd.run();
  renewSessionSignal();
  cacheFiles.releaseMemory();
  return done;
}

/** Runs when a sign-in brings another account than the last one, before any screen of it shows. */
export const onAccountChange = accountChange.register;
export const runAccountChangeCleanups = accountChange.run;
