import { expect, onTestFinished, test, vi } from 'vitest';
import { DEMO, SECOND_USER } from '../seed/accounts.ts';
import { openPortal } from '../testing/openPortal.ts';

const LOGIN = '/api/auth/keycloak-direct-login';
const REFRESH = '/api/auth/keycloak-token-refresh';

test.each([
  [{ email: ' Ada@Example.org' }, 200, undefined],
  [{ email: DEMO.email, password: 'wrong' }, 401, 'Invalid email or password'],
  [{ email: 'nobody@example.org' }, 401, 'Invalid email or password'],
  [{ email: 'otp@example.org' }, 428, 'A one-time code is required'],
  [{ email: 'otp@example.org', otpCode: '000000' }, 403, 'Invalid one-time code'],
  [{ email: 'otp@example.org', otpCode: '123456' }, 200, undefined],
  [{ email: 'new@example.org' }, 403, 'EMAIL_NOT_VERIFIED'],
  [{ email: 'lost@example.org' }, 403, 'ACCOUNT_RECOVERY_NEEDED'],
])('signing in with %o answers %i', async (fields, status, error) => {
  const { ask } = await openPortal();
  const answer = await ask('POST', LOGIN, { password: DEMO.password, ...fields });
  expect([answer.status, answer.body.error]).toEqual([status, error]);
});

test('the id token carries the name in UTF-8', async () => {
  const { ask } = await openPortal();
  const { body } = await ask('POST', LOGIN, SECOND_USER);
  expect(JSON.parse(Buffer.from(body.id_token.split('.')[1], 'base64url').toString()).name).toBe('Zoë Ångström');
});

test('a run-out token can be refreshed; an ended session cannot and says so', async () => {
  const { ask, control, tokens } = await openPortal();
  control.expireTokens();
  const runOut = await ask('GET', '/api/models');
  expect([runOut.status, runOut.headers.get('X-Session-Expired')]).toEqual([401, null]);

  const { body: fresh } = await ask('POST', REFRESH, tokens);
  expect((await ask('GET', '/api/models', undefined, fresh.access_token)).status).toBe(200);
  expect((await ask('GET', '/api/models', undefined, fresh.refresh_token)).status).toBe(401);

  control.endSession(DEMO.email);
  const ended = await ask('GET', '/api/models', undefined, fresh.access_token);
  expect([ended.status, ended.headers.get('X-Session-Expired')]).toEqual([401, '1']);
  expect((await ask('POST', REFRESH, fresh)).status).toBe(401);
});

test('a refresh token stays good for some seconds after its use, also when it is used twice', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
  const { ask, tokens } = await openPortal();
  const statuses = [];
  for (const secondsLater of [0, 2, 2, 60]) {
    vi.setSystemTime(Date.now() + secondsLater * 1000);
    statuses.push((await ask('POST', REFRESH, tokens)).status);
  }
  expect(statuses).toEqual([200, 200, 200, 401]);
});

test('a new account can resend once a minute and signs in after its confirmation', async () => {
  const lines: string[] = [];
  const { ask } = await openPortal({ log: (line) => lines.push(line) });
  const person = { email: 'kim@example.org', first_name: 'Kim', last_name: 'Berg', password: 'twelve-chars' };
  expect((await ask('POST', '/api/auth/register', { ...person, email: DEMO.email })).status).toBe(409);
  expect((await ask('POST', '/api/auth/register', person)).status).toBe(201);
  expect((await ask('POST', LOGIN, person)).status).toBe(403);
  expect((await ask('POST', '/api/auth/resend-verification', person)).status).toBe(200);
  expect((await ask('POST', '/api/auth/resend-verification', person)).status).toBe(429);

  await fetch(/http\S+/.exec(lines.join())?.[0] ?? '');
  expect((await ask('POST', LOGIN, { ...person, password: DEMO.password })).status).toBe(401);
  expect((await ask('POST', LOGIN, person)).status).toBe(200);
});
