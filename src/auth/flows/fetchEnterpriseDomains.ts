import { buildPortalBaseUrl } from '@/core/auth/portalAddress';
import { asList } from '@/core/values/narrow';
import { mobileConfig } from '@/platform/buildSettings/buildSettings';
import { withTimeLimit } from '@/platform/wait';
import { readJsonRecord } from './readJsonRecord';

const ANSWER_TIME_LIMIT_MS = 10_000;

/** Which e-mail domains belong to which organisation. Empty on any failure: everybody then gets the password form. */
export function fetchEnterpriseDomains(send: typeof fetch = fetch): Promise<unknown[]> {
  return withTimeLimit(ANSWER_TIME_LIMIT_MS, async (signal) => {
    const url = `${buildPortalBaseUrl(mobileConfig.portalBaseUrl)}/api/auth/enterprise-domains`;
    const response = await send(url, { headers: { Accept: 'application/json' }, signal });
    const { status, data } = response.ok ? await readJsonRecord(response) : {};
    return status === 'success' ? asList(data) : [];
  }).catch(() => []);
}
