import { postJson } from '@/api/client/postJson';
import { saveSession, saveTokens } from '@/api/session/tokenStore';
import { mapDirectLoginResponse } from '@/core/auth/mapDirectLoginResponse';
import { stripTrailingSlashes } from '@/core/auth/portalAddress';
import { readTokenResponse } from '@/core/auth/tokenRules';
import type { DirectLoginOutcome, DirectLoginRequest } from '@/core/auth/types';
import { mobileConfig } from '@/platform/buildSettings/buildSettings';
import { readJsonRecord } from './readJsonRecord';

/** Signs in with e-mail, password and one-time code. It throws only when the session can't be stored. */
export async function performDirectLogin(request: DirectLoginRequest): Promise<DirectLoginOutcome> {
  const portal = stripTrailingSlashes(request.baseUrl ?? mobileConfig.portalBaseUrl);
  const body = { email: request.email.trim(), password: request.password, otpCode: request.otpCode || undefined };

  const response = await postJson(`${portal}/api/auth/keycloak-direct-login`, body).catch(() => undefined);
  if (!response) return { kind: 'error' };
  const answer = await readJsonRecord(response);
  const outcome = mapDirectLoginResponse(response.status, answer, body.email, body.otpCode !== undefined);
  if (outcome.kind !== 'success') return outcome;

  const tokens = readTokenResponse(answer);
  if (!tokens) return { kind: 'error' };
  await saveTokens(null);
  await saveSession({ instanceDomain: portal, clientId: null, tokens });
  return outcome;
}
