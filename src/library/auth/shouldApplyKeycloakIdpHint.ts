import { isAbsoluteAddress } from '@/core/auth/portalAddress';
import { trimmedText } from '@/core/values/narrow';

const SIGN_IN_PATH = '/auth/signin';

function pathOf(address: string): string {
  const beforeQuery = address.split('?')[0] ?? '';
  if (!isAbsoluteAddress(address)) return beforeQuery;
  try {
    return new URL(address).pathname;
  } catch {
    return beforeQuery;
  }
}

/** The identity provider to send the user straight to, or nothing when the identity server shall ask. */
export function shouldApplyKeycloakIdpHint(input: {
  isEnterpriseMode: boolean;
  forceLocal?: boolean;
  idpHint?: string | null;
  callbackUrl?: string | null;
}): string | undefined {
  const callbackUrl = trimmedText(input.callbackUrl);
  if (!input.isEnterpriseMode || input.forceLocal || !callbackUrl) return undefined;
  const path = pathOf(callbackUrl);
  return path === SIGN_IN_PATH || path.startsWith(`${SIGN_IN_PATH}/`) ? undefined : trimmedText(input.idpHint);
}
