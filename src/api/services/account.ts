import { apiRequest, sendJson } from '@/api/client/apiRequest';
import { LONG_WORK_LIMIT_MS } from '@/api/client/idleTimeout';
import { requireDocument } from '@/api/client/responseBody';
import { buildUsageQueryString } from '@/core/account/usage';
import type { ConsentActionBody } from '@/core/preferences/consents';
import type { UnknownRecord } from '@/core/values/narrow';

const CONSENT_PATH = '/api/privacy/consent';

export async function fetchUsage(periodId: string): Promise<UnknownRecord> {
  return requireDocument(await apiRequest(`/api/user/usage?${buildUsageQueryString(periodId)}`), 'the usage');
}

export async function fetchStorageUtilization(): Promise<UnknownRecord> {
  return requireDocument(await apiRequest('/api/storage-utilization'), 'the storage figures');
}

export async function fetchPrivacyConsents(): Promise<UnknownRecord> {
  return requireDocument(await apiRequest(CONSENT_PATH), 'the consents');
}

export function postPrivacyConsent(action: ConsentActionBody): Promise<unknown> {
  return sendJson('POST', CONSENT_PATH, action);
}

export async function fetchOrvaneLanguagePacks(): Promise<UnknownRecord> {
  return requireDocument(await apiRequest('/api/orvane-patterns/languages'), 'the language packs');
}

export function initiateAccountDeletion(body: UnknownRecord): Promise<unknown> {
  return sendJson('POST', '/api/mobile/delete-account/initiate', body, { limitMs: LONG_WORK_LIMIT_MS });
}

export function executeAccountDeletion(body: UnknownRecord): Promise<unknown> {
  return sendJson('POST', '/api/mobile/delete-account/execute', body, { limitMs: LONG_WORK_LIMIT_MS });
}
