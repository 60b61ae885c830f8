import { buildSettingsPostBody } from '@/core/settings/buildSettingsPostBody';
import { encryptionModeToOrvaneMode, simplifiedChatViewFromChatView } from '@/core/settings/chatModes';
import type { SettingsPatch, SettingsRootKey } from '@/core/settings/settingsSchema';
import type { ChatView, EncryptionMode, SettingsDocument } from '@/core/settings/types';
import { whileSavingPrivacyMode } from './unsavedPrivacyMode';
import { updateSettings } from './updateSettings';

/** A patch that depends on what is stored (a list to add to, say) is given as a function of the fresh document. */
export function persistAccountSettingsPatch(
  patch: SettingsPatch | ((current: SettingsDocument) => SettingsPatch),
): Promise<SettingsDocument | undefined> {
  const save = updateSettings((current) =>
    buildSettingsPostBody(current, typeof patch === 'function' ? patch(current) : patch),
  );
  const privacyMode = typeof patch === 'object' ? patch.orvaneMode : undefined;
  return privacyMode ? whileSavingPrivacyMode(privacyMode, save) : save;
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
