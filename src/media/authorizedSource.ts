import { buildApiUrl } from '@/api/client/baseUrl';
import { loadTokens } from '@/api/session/tokenStore';
import { isAbsoluteAddress } from '@/core/auth/portalAddress';
import { isLocalAddress } from '@/core/media/files/mediaFileNames';

export interface AuthorizedMediaSource {
  uri: string;
  headers?: Record<string, string>;
}

/** Only a path on the portal gets the token: an absolute address may belong to anybody. */
export const isPortalPath = (uri: string) => !isLocalAddress(uri) && !isAbsoluteAddress(uri);

export async function authorizedMediaHeaders(): Promise<Record<string, string>> {
  const token = (await loadTokens())?.accessToken;
  return token ? { Authorization: `Bearer ${token}` } : {};
}

export async function resolveAuthorizedSource(uri: string | null | undefined): Promise<AuthorizedMediaSource | null> {
  if (!uri) return null;
  if (!isPortalPath(uri)) return { uri };
  const [address, headers] = await Promise.all([buildApiUrl(uri), authorizedMediaHeaders()]);
  return headers.Authorization ? { uri: address, headers } : { uri: address };
}
