import { asRecord, trimmedText } from '@/core/values/narrow';

export type ClientIdResolution = { clientId: string; source: 'explicit' | 'convention' | 'fallback' };

const APP_SUFFIX = '-app';

export function resolveMobileClientIdFromPayload(payload: unknown, fallbackId: string): ClientIdResolution {
  const fields = asRecord(payload) ?? {};
  const portalId = trimmedText(fields.clientId);
  const mobileId = trimmedText(fields.mobileClientId);
  if (!portalId)
    return mobileId ? { clientId: mobileId, source: 'explicit' } : { clientId: fallbackId, source: 'fallback' };

  const conventionId = portalId.endsWith(APP_SUFFIX) ? portalId : portalId + APP_SUFFIX;
  const prefix = portalId.split('-')[0] || portalId;
  // A mobile id with another prefix than the portal's own is not this portal's client.
  if (mobileId && (mobileId === conventionId || mobileId.startsWith(`${prefix}-`))) {
    return { clientId: mobileId, source: 'explicit' };
  }
  return { clientId: conventionId, source: 'convention' };
}
