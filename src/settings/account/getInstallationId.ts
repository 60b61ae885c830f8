import { MIN_DEVICE_ID_LENGTH } from '@/core/account-deletion/deletionRequests';
import { crypto } from '@/platform/crypto/crypto';
import { deviceKeys } from '@/platform/keyValueStore/deviceKeys';
import { readPreference, writePreference } from '@/platform/keyValueStore/devicePreferences';

/** Never fails: with a broken store, each call returns a new id. */
export async function getInstallationId(): Promise<string> {
  const stored = await readPreference(deviceKeys.installationId);
  if (stored && stored.length >= MIN_DEVICE_ID_LENGTH) return stored;
  const id = crypto.randomUuid();
  await writePreference(deviceKeys.installationId, id);
  return id;
}
