/*
 * The answer to an account's deletion can get lost. Then the account may be gone, and its unsent texts must not stay
 * readable on the device; or it may still be there, and they must not be lost.
 *
 * So the request is noted on the device before it is sent. If the portal refuses the session while the note stands,
 * the account counts as deleted. A refusal of the deletion removes the note, and so does any later request that
 * succeeds, and the user's own sign-out.
 */
import { ApiError } from '@/api/client/ApiError';
import { onRequestAccepted } from '@/api/client/apiRequest';
import { executeAccountDeletion } from '@/api/services/account';
import { subscribeSessionEvents } from '@/api/session/forceLogout';
import type { UnknownRecord } from '@/core/values/narrow';
import { deviceKeys } from '@/platform/keyValueStore/deviceKeys';
import { readPreference, writePreference } from '@/platform/keyValueStore/devicePreferences';
import { forgetDeletedAccount } from './claimDeviceForAccount';

const KEY = deviceKeys.requestedDeletion;

/** The portal answers this one whoever asks. */
const OPEN_PATH = '/api/config/public';

/** Requests that begin later prove that the account is there. An earlier run of the app may have left a note. */
let doubtfulSince: number | undefined = 0;

export function dropDeletionNote(): Promise<void> {
  doubtfulSince = undefined;
  return writePreference(KEY, null);
}

const isRefusal = (error: unknown) => error instanceof ApiError && error.status < 500 && error.status !== 401;

/** Rejects when the portal refuses, and when nobody knows whether it has deleted the account. */
export async function deleteAccount(body: UnknownRecord): Promise<void> {
  doubtfulSince = Infinity;
  await writePreference(KEY, 'requested');
  try {
    await executeAccountDeletion(body);
  } catch (error) {
    if (isRefusal(error)) await dropDeletionNote();
    else doubtfulSince = performance.now();
    throw error;
  }
}

onRequestAccepted(({ path, begunAt }) => {
  if (doubtfulSince !== undefined && begunAt >= doubtfulSince && path !== OPEN_PATH) void dropDeletionNote();
});

async function sessionRefused(): Promise<void> {
  if (await readPreference(KEY)) await forgetDeletedAccount();
}

subscribeSessionEvents(() => void sessionRefused());
