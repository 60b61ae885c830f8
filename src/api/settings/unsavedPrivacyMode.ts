/*
 * The privacy mode that was chosen on this device and that the portal isn't known to have.
 *
 * Nobody knows which mode the account has until a save has ended, and a text must not go out less checked than the user
 * expects. A mode therefore counts in all chats from the tap on if it checks more than the stored one. It also does
 * after a failed save, until another choice is saved. The device remembers "preview", so that it holds after a reload
 * and in other tabs.
 */
import { onAccountChange } from '@/api/session/sessionCleanup';
import { orvaneModeToEncryptionMode } from '@/core/settings/chatModes';
import type { EncryptionMode } from '@/core/settings/types';
import { deviceKeys } from '@/platform/keyValueStore/deviceKeys';
import { readPreference, writePreference } from '@/platform/keyValueStore/devicePreferences';

let unsavedMode: EncryptionMode | null = null;
/** Identifies this tab's last choice until it is saved. The end of an earlier save then changes nothing. */
let newestChoice: object | undefined;
onAccountChange(() => (unsavedMode = null));

export const unsavedPrivacyMode = () => unsavedMode;

function remember(mode: EncryptionMode | null): void {
  unsavedMode = mode;
  void writePreference(deviceKeys.unsavedPreviewMode, mode === 'preview' ? mode : null);
}

export async function whileSavingPrivacyMode<Answer>(orvaneMode: unknown, save: Promise<Answer>): Promise<Answer> {
  const choice = (newestChoice = {});
  remember(orvaneModeToEncryptionMode(orvaneMode));
  const answer = await save;
  if (newestChoice === choice) {
    newestChoice = undefined;
    remember(null);
  }
  return answer;
}

/** Another tab may be saving "preview", or the app was closed before it was saved. */
export async function readUnsavedPreview(): Promise<boolean> {
  const isUnsaved = (await readPreference(deviceKeys.unsavedPreviewMode)) !== null;
  if (isUnsaved) unsavedMode = 'preview';
  else if (!newestChoice) unsavedMode = null;
  return isUnsaved;
}
