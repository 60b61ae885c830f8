import { SETTINGS_SCHEMA_ROOT_KEYS, type SettingsPatch } from './settingsSchema';
import type { SettingsDocument } from './types';

/** Has no `defaultModel`: an account without one follows the portal's default, which "auto" would replace. */
function defaultSettings(): SettingsDocument {
  return {
    darkMode: 'auto',
    autoScroll: true,
    codeboxLineWrap: true,
    autoFold: true,
    showChatbar: true,
    showAgentbar: true,
    selectedConversation: '',
    dialogFolders: [],
    agentFolders: [],
  };
}

/** The document to save: the known keys of `current` under `patch`, then the missing defaults. Null is a value. */
export function buildSettingsPostBody(current: SettingsDocument, patch: SettingsPatch): SettingsDocument {
  const body: Record<string, unknown> = {};
  for (const key of SETTINGS_SCHEMA_ROOT_KEYS) {
    // The server keeps the stored `encryptionConfig` by itself.
    const carriedOver = key === 'encryptionConfig' ? undefined : current[key];
    const value = patch[key] === undefined ? carriedOver : patch[key];
    if (value !== undefined) body[key] = value;
  }
  for (const [key, value] of Object.entries(defaultSettings())) {
    if (!(key in body)) body[key] = value;
  }
  body.last_modified_timestamp = new Date().toISOString();
  return body;
}
