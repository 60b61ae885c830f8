import { errorMessage } from '@/core/values/errors';

const TEXT_KEYS = {
  cancelled: 'common.mobileAuth.browserSignIn.cancelled',
  clientNotConfigured: 'common.mobileAuth.browserSignIn.clientNotConfigured',
  providerError: 'common.mobileAuth.browserSignIn.failed',
  windowBlocked: 'common.mobileAuth.windowBlocked',
} as const;

type SignInFailureCode = keyof typeof TEXT_KEYS;

/** How the identity server's sign-in page ended. */
export type AuthPromptResult = {
  type: 'success' | 'error' | 'cancelled';
  errorCode?: string;
  params?: Record<string, string>;
};

/** Whether the identity server takes an authorization request of this app. */
export type ClientProbeResult = 'accepted' | 'rejected' | 'unknown';

const CLIENT_ERROR_CODES = ['invalid_client', 'unauthorized_client', 'client_not_found', 'invalid_redirect_uri'];

/** A sign-in that failed for a reason that the user can be told. */
export class SignInFailure extends Error {
  readonly code: SignInFailureCode;
  readonly detail: string | undefined;

  constructor(code: SignInFailureCode, detail?: string) {
    super(detail || code);
    this.name = 'SignInFailure';
    this.code = code;
    this.detail = detail;
  }
}

export function classifyAuthPromptFailure(
  { type, errorCode, params }: AuthPromptResult,
  probe: ClientProbeResult = 'unknown',
): SignInFailure {
  const error = params?.error || errorCode;
  if (CLIENT_ERROR_CODES.includes(error?.toLowerCase() ?? '') || probe === 'rejected') {
    return new SignInFailure('clientNotConfigured');
  }
  if (type === 'error') return new SignInFailure('providerError', params?.error_description || error);
  return new SignInFailure('cancelled');
}

export function describeSignInError(
  error: unknown,
  translate: (key: (typeof TEXT_KEYS)[SignInFailureCode]) => string,
): string {
  if (!(error instanceof SignInFailure)) return errorMessage(error, translate(TEXT_KEYS.providerError));
  return error.code === 'providerError' && error.detail ? error.detail : translate(TEXT_KEYS[error.code]);
}
