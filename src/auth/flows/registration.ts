import { postJson } from '@/api/client/postJson';
import { stripTrailingSlashes } from '@/core/auth/portalAddress';
import { nonBlankText, type UnknownRecord } from '@/core/values/narrow';
import { mobileConfig } from '@/platform/buildSettings/buildSettings';
import { readJsonRecord } from './readJsonRecord';

type RegistrationBody = { email: string; first_name: string; last_name: string; password: string };

export class ResendVerificationRequestError extends Error {
  readonly status: number;
  readonly payload: UnknownRecord;

  constructor(message: string, status: number, payload: UnknownRecord = {}) {
    super(message);
    this.name = 'ResendVerificationRequestError';
    this.status = status;
    this.payload = payload;
  }
}

export async function registerUser(
  body: RegistrationBody,
  portal = mobileConfig.portalBaseUrl,
): Promise<UnknownRecord> {
  const response = await postJson(`${stripTrailingSlashes(portal)}/api/auth/register`, body);
  const answer = await readJsonRecord(response);
  if (response.ok) return answer;
  throw new Error(nonBlankText(answer.error) ?? `Registration failed with status ${response.status}`);
}

/** The answer's `alreadyVerified` is true when there was nothing left to confirm. */
export async function resendVerificationEmail(
  email: string,
  portal = mobileConfig.portalBaseUrl,
): Promise<UnknownRecord> {
  const response = await postJson(`${stripTrailingSlashes(portal)}/api/auth/resend-verification`, { email });
  const answer = await readJsonRecord(response);
  if (response.ok) return answer;
  const message = nonBlankText(answer.error) ?? `Unable to resend verification email (${response.status})`;
  throw new ResendVerificationRequestError(message, response.status, answer);
}
