import { finiteNumber } from '@/core/values/narrow';

export const SOCIAL_CALLBACK_URL = 'brimora://oauth-callback';
/** Organisation sign-in and browser sign-in both return here. */
export const ENTERPRISE_CALLBACK_URL = 'brimora://login';

export type CallbackTokens = {
  accessToken: string;
  refreshToken?: string;
  idToken?: string;
  email?: string;
  expiresIn?: number;
  refreshExpiresIn?: number;
  issuer?: string;
  clientId?: string;
  instanceDomain?: string;
  state?: string;
};

export type ParsedAuthCallback =
  | { kind: 'tokens'; tokens: CallbackTokens }
  | { kind: 'error'; error: string }
  | { kind: 'invalid'; reason: 'unknown-callback' | 'missing-access-token' };

export function isKnownAuthCallbackUrl(address: string): boolean {
  const lowerCase = address.toLowerCase();
  return [SOCIAL_CALLBACK_URL, ENTERPRISE_CALLBACK_URL].some(
    (known) => lowerCase === known || lowerCase.startsWith(`${known}?`) || lowerCase.startsWith(`${known}/`),
  );
}

function decodeParameter(piece: string): [name: string, value: string] {
  const [name = '', ...valueParts] = piece.split('=');
  const value = valueParts.join('=').replaceAll('+', ' ');
  try {
    return [decodeURIComponent(name), decodeURIComponent(value)];
  } catch {
    return [name, value];
  }
}

export function parseDeepLinkQuery(address: string): Record<string, string> {
  const query = /^[^?#]*\?([^#]*)/.exec(address)?.[1] ?? '';
  return Object.fromEntries(query.split('&').filter(Boolean).map(decodeParameter));
}

export function parseAuthCallbackUrl(address: string): ParsedAuthCallback {
  if (!isKnownAuthCallbackUrl(address)) return { kind: 'invalid', reason: 'unknown-callback' };
  const query = parseDeepLinkQuery(address);
  const text = (name: string) => query[name] || undefined;
  const seconds = (name: string) => finiteNumber(Number(text(name)));

  const error = text('error');
  if (error) return { kind: 'error', error: text('error_description') ?? text('message') ?? error };
  const accessToken = text('access_token');
  if (!accessToken) return { kind: 'invalid', reason: 'missing-access-token' };
  return {
    kind: 'tokens',
    tokens: {
      accessToken,
      refreshToken: text('refresh_token'),
      idToken: text('id_token'),
      email: text('email'),
      expiresIn: seconds('expires_in'),
      refreshExpiresIn: seconds('refresh_expires_in'),
      issuer: text('issuer'),
      clientId: text('client_id'),
      instanceDomain: text('instance_domain'),
      state: text('state'),
    },
  };
}
