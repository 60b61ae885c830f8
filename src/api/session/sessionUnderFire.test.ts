import { expect, onTestFinished, test, vi } from 'vitest';
import { persistAccountSetting } from '@/api/settings/accountSettings';
import { saveConversationPin } from '@/api/settings/chatListSettings';
import { fetchSettings } from '@/api/settings/settingsEndpoint';
import { signedInPortal, signedOutPortal, signInAt } from '@/testing/signedInPortal';
import { subscribeSessionEvents } from './forceLogout';
import { deleteSession, loadTokens } from './tokenStore';

const REFRESH = { path: '/api/auth/keycloak-token-refresh' };
const SETTINGS = { path: '/api/storage?type=settings' };

const storm = () => Promise.all(Array.from({ length: 40 }, () => fetchSettings()));

test('a storm of requests with a token that has run out makes one refresh and serves them all', async () => {
  const portal = await signedOutPortal();
  portal.control.setTokenLifetime(-1);
  await signInAt(portal);
  portal.control.setTokenLifetime(300);

  await storm();

  expect(portal.control.requests(REFRESH)).toHaveLength(1);
  expect(portal.control.requests(SETTINGS)).toHaveLength(40);
});

test('a storm of requests with a token that the portal has withdrawn early makes one refresh, too', async () => {
  const { control } = await signedInPortal();
  control.expireTokens();
  control.addFault({ ...REFRESH, delayMs: 500 });
  await storm();
  expect(control.requests(REFRESH)).toHaveLength(1);
});

test.each([{ status: 503 }, { body: '<html>Gateway</html>' }, { body: {} }, { drop: true }])(
  'a refresh answered with %j fails its request and loses nothing',
  async (fault) => {
    const { control } = await signedInPortal();
    const tokens = await loadTokens();
    control.expireTokens();
    control.addFault({ ...REFRESH, ...fault, times: 1 });

    await expect(fetchSettings()).rejects.toThrow();

    expect(await loadTokens()).toEqual(tokens);
    expect(await fetchSettings()).toEqual(control.readSettings());
  },
);

test('a sign-out while a refresh hangs stays a sign-out', async () => {
  const { control } = await signedInPortal();
  control.expireTokens();
  control.addFault({ ...REFRESH, delayMs: 300 });
  const request = fetchSettings().catch((error: unknown) => error);
  await vi.waitFor(() => expect(control.requests(REFRESH)).toHaveLength(1), { interval: 5 });

  await deleteSession();

  expect(await request).toMatchObject({ status: 401 });
  expect(await loadTokens()).toBeNull();
});

test('the third forced logout within a minute is reported as a loop', async () => {
  const portal = await signedOutPortal();
  const reasons: string[] = [];
  onTestFinished(subscribeSessionEvents(({ reason }) => reasons.push(reason)));
  portal.control.addFault({ ...SETTINGS, status: 401, headers: { 'X-Session-Expired': '1' } });

  for (let round = 0; round < 3; round += 1) {
    await signInAt(portal);
    await expect(fetchSettings()).rejects.toMatchObject({ sessionExpired: true });
  }

  expect(reasons).toEqual(['sessionExpired', 'sessionExpired', 'authLoop']);
});

test('settings saved at once against a slow portal are all stored', async () => {
  const { control } = await signedInPortal();
  control.addFault({ ...SETTINGS, delayMs: 50 });

  await Promise.all([
    persistAccountSetting('darkMode', 'dark'),
    persistAccountSetting('defaultModel', 'm1'),
    saveConversationPin('c1', true),
  ]);

  expect(control.readSettings()).toMatchObject({
    darkMode: 'dark',
    defaultModel: 'm1',
    pinnedItems: expect.arrayContaining([expect.objectContaining({ id: 'c1' })]),
  });
});
