import { apiRequest, sendJson } from '@/api/client/apiRequest';
import { requireDocument } from '@/api/client/responseBody';
import type { SettingsDocument } from '@/core/settings/types';
import { asRecord } from '@/core/values/narrow';

const SETTINGS_PATH = '/api/storage?type=settings';

export async function fetchSettings({ signal }: { signal?: AbortSignal } = {}): Promise<SettingsDocument> {
  return requireDocument(await apiRequest(SETTINGS_PATH, { signal }), 'the account settings');
}

/** Replaces the whole stored document. Only `updateSettings` may call it: any other save can undo a change. */
export async function saveSettings(
  settings: SettingsDocument,
  { includeEncryptionConfig = false, signal }: { includeEncryptionConfig?: boolean; signal?: AbortSignal } = {},
): Promise<SettingsDocument | undefined> {
  const body = { ...settings };
  if (!includeEncryptionConfig) delete body.encryptionConfig;
  return asRecord(await sendJson('POST', SETTINGS_PATH, body, { signal }));
}
