import { expect, test } from 'vitest';
import { DEMO_CHATS } from '../seed/ids.ts';
import { openPortal } from '../testing/openPortal.ts';

const SETTINGS = '/api/storage?type=settings';

test('a rule hits only its method and query, as often as it says, with the cross-origin headers', async () => {
  const { ask } = await openPortal();
  await ask('POST', '/test/faults', [{ method: 'POST', path: SETTINGS, skip: 1, times: 1, status: 503 }]);
  const answers = [
    await ask('POST', SETTINGS, {}),
    await ask('GET', SETTINGS),
    await ask('POST', '/api/storage?type=agent', {}),
    await ask('POST', SETTINGS, {}),
    await ask('POST', SETTINGS, {}),
  ];
  expect(answers.map(({ status }) => status)).toEqual([200, 200, 200, 503, 200]);
  expect(answers[3]?.headers.get('Access-Control-Expose-Headers')).toContain('X-Session-Expired');
});

test('a named fault is listed as on until it is used up', async () => {
  const { ask } = await openPortal();
  const listed = async () => (await ask('GET', '/test/faults')).body.filter(({ isOn }: { isOn: boolean }) => isOn);
  expect((await ask('POST', '/test/faults', { on: 'constructor' })).status).toBe(400);
  await ask('POST', '/test/faults', { on: 'connection-dropped' });
  expect(await listed()).toMatchObject([{ name: 'connection-dropped' }]);
  await expect(ask('GET', SETTINGS)).rejects.toThrow('fetch failed');
  await expect(ask('GET', SETTINGS)).rejects.toThrow('fetch failed');
  expect([(await ask('GET', SETTINGS)).status, await listed()]).toEqual([200, []]);
});

test('the requests seen hold no whole token', async () => {
  const { ask, tokens } = await openPortal();
  await ask('POST', '/api/auth/keycloak-token-refresh', tokens);
  const { body } = await ask('GET', '/test/requests');
  expect(body).toMatchObject([{ method: 'POST', status: 200 }]);
  expect(JSON.stringify(body)).not.toContain(tokens.access_token.slice(0, 12));
  expect(JSON.stringify(body)).not.toContain(tokens.refresh_token.slice(0, 12));
});

test('reset brings back the seed and ends all sessions', async () => {
  const { ask, control } = await openPortal();
  await ask('DELETE', `/api/storage?type=dialog&id=${DEMO_CHATS.short}`);
  await ask('POST', '/test/reset');
  expect(control.readMessages(DEMO_CHATS.short)).toHaveLength(2);
  expect((await ask('GET', SETTINGS)).status).toBe(401);
});

test('the controls are closed to other sites', async () => {
  const { url } = await openPortal();
  const foreign = await fetch(`${url}/test/tokens`, { method: 'POST', headers: { Origin: 'https://evil.example' } });
  expect(foreign.status).toBe(403);
  const logIn = (Origin: string) =>
    fetch(`${url}/api/auth/keycloak-direct-login`, { method: 'OPTIONS', headers: { Origin } });
  expect([(await logIn('https://evil.example')).status, (await logIn('http://localhost:8081')).status]).toEqual([
    403, 204,
  ]);
});
