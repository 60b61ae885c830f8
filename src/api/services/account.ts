import { apiRequest, sendJson } from '@/api/client/apiRequest';
import { buildUsageQueryString } from '@/core/portal/buildUsageQueryString';
import type { UnknownRecord } from '@/core/values/narrow';

const CONSENT_PATH = '/api/privacy/consent';

export function fetchUsage(periodId: string): Promise<unknown> {
  return apiRequest(`/api/user/usage?${buildUsageQueryString(periodId, Date.now())}`);
}

export function fetchStorageUtilization(): Promise<unknown> {
  return apiRequest('/api/storage-utilization');
}

export function fetchPrivacyConsents(): Promise<unknown> {
  return apiRequest(CONSENT_PATH);
}

export function postPrivacyConsent(action: UnknownRecord): Promise<unknown> {
  return sendJson('POST', CONSENT_PATH, action);
}

export function fetchOrvaneLanguagePacks(): Promise<unknown> {
  return apiRequest('/api/orvane-patterns/languages');
}

export function initiateAccountDeletion(body: UnknownRecord): Promise<unknown> {
  return sendJson('POST', '/api/mobile/delete-account/initiate', body, { mayTakeLong: true });
}

export function executeAccountDeletion(body: UnknownRecord): Promise<unknown> {
  return sendJson('POST', '/api/mobile/delete-account/execute', body, { mayTakeLong: true });
}
