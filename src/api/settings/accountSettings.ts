import { perSession } from '@/api/session/sessionSignal';
import { buildSettingsPostBody } from '@/core/settings/buildSettingsPostBody';
import { encryptionModeToOrvaneMode, simplifiedChatViewFromChatView } from '@/core/settings/chatModes';
import type { SettingsPatch, SettingsRootKey } from '@/core/settings/settingsSchema';
import type { ChatView, EncryptionMode, SettingsDocument } from '@/core/settings/types';
import { updateSettings } from './updateSettings';

const modesBeingSaved = perSession((): unknown[] => []);

/** The privacy modes on their way to the portal. Until a save has ended, nobody knows which mode the account has. */
export const privacyModesBeingSaved = (): readonly unknown[] => modesBeingSaved();

/** A patch that depends on what is stored (a list to add to, say) is given as a function of the fresh document. */
export async function persistAccountSettingsPatch(
  patch: SettingsPatch | ((current: SettingsDocument) => SettingsPatch),
): Promise<SettingsDocument | undefined> {
  const modes = modesBeingSaved();
  const mode = typeof patch === 'object' ? patch.orvaneMode : undefined;
  if (mode) modes.push(mode);
  try {
    return await updateSettings((current) =>
      buildSettingsPostBody(current, typeof patch === 'function' ? patch(current) : patch),
    );
  } finally {
    if (mode) modes.splice(modes.indexOf(mode), 1);
  }
}

export function persistAccountSetting<Key extends SettingsRootKey>(
  key: Key,
  value: SettingsDocument[Key],
): Promise<SettingsDocument | undefined> {
  return persistAccountSettingsPatch({ [key]: value });
}

export async function persistAccountChatView(chatView: ChatView): Promise<void> {
  await persistAccountSetting('simplifiedChatView', simplifiedChatViewFromChatView(chatView));
}

export async function persistAccountOrvaneMode(mode: EncryptionMode): Promise<void> {
  await persistAccountSetting('orvaneMode', encryptionModeToOrvaneMode(mode));
}
