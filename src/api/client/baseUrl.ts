import { loadInstanceDomain } from '@/api/session/tokenStore';
import { buildPortalBaseUrl, isAbsoluteAddress } from '@/core/auth/portalAddress';
import { mobileConfig } from '@/platform/buildSettings/buildSettings';

/** The portal that the user signed in to, else the public one. Read anew each time: a sign-in may change it. */
export async function getBaseUrl(): Promise<string> {
  return buildPortalBaseUrl((await loadInstanceDomain()) || mobileConfig.portalBaseUrl);
}

export async function buildApiUrl(pathOrAddress: string): Promise<string> {
  const baseUrl = await getBaseUrl();
  if (isAbsoluteAddress(pathOrAddress)) return pathOrAddress;
  return pathOrAddress.startsWith('/') ? baseUrl + pathOrAddress : `${baseUrl}/${pathOrAddress}`;
}
