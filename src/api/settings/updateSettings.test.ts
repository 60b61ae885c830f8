import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { deleteSession, saveTokenResponse } from '@/api/session/tokenStore';
import { settingsQuery } from '@/api/sharedQueries';
import { buildToolAccessPatch } from '@/core/tools/toolAccessChanges';
import { jsonAnswer, scriptPortal, type SentRequest } from '@/testing/scriptedPortal';
import { persistAccountOrvaneMode, persistAccountSetting, persistAccountSettingsPatch } from './accountSettings';
import { saveConversationPin, saveNewChatFolder, savePrimarySession } from './chatListSettings';

let stored: unknown;

function settingsEndpoint({ method, body }: SentRequest): Response {
  if (method === 'POST') stored = body;
  return jsonAnswer(stored);
}

const cached = () => queryClient.getQueryData(settingsQuery.queryKey);

beforeEach(async () => {
  stored = { timezone: 'Europe/Berlin' };
  await saveTokenResponse({ access_token: 'a', refresh_token: 'r' });
});
afterEach(() => queryClient.clear());

test('changes made together are all kept, in their order, on top of what the server has now', async () => {
  queryClient.setQueryData(queryKeys.settings, { timezone: 'outdated' });
  scriptPortal(settingsEndpoint);

  await Promise.all([
    persistAccountSetting('defaultModel', 'm1'),
    saveConversationPin('c1', true),
    persistAccountOrvaneMode('preview'),
    persistAccountOrvaneMode('off'),
    saveNewChatFolder(' Trips ', 'new'),
    savePrimarySession('c2'),
  ]);

  expect(stored).toMatchObject({
    timezone: 'Europe/Berlin',
    defaultModel: 'm1',
    pinnedItems: [{ id: 'c1' }],
    orvaneMode: 'disabled',
    dialogFolders: [{ name: 'Trips' }],
    session: { primaryConversationId: 'c2' },
  });
  expect(cached()).toEqual(stored);
});

test('what a newer portal keeps in the settings survives the saves', async () => {
  const newer = {
    quietHours: [22, 7],
    dialogFolders: [{ id: 'f', name: 'Law', type: 'project', share: 'team', show: true, members: ['zoe'] }],
    pinnedItems: [
      { id: 'c1', type: 'conversation', order: 0 },
      { id: 'a', type: 'agent', order: 1 },
      { id: 'c2', type: 'conversation', order: 2, colour: 'red' },
    ],
    toolAccess: { mode: 'ask', internal: { codeRunner: false } },
    orvaneRegions: ['FR'],
  };
  stored = newer;
  scriptPortal(settingsEndpoint);
  await savePrimarySession('c1');
  await persistAccountSettingsPatch((current) => buildToolAccessPatch(current, [{ pluginId: 'email', pin: 'off' }]));
  await persistAccountSetting('orvaneRegions', ['GLOBAL', 'JP']);
  expect(stored).toMatchObject({ ...newer, orvaneRegions: ['FR', 'GLOBAL', 'JP'] });
  await saveConversationPin('c1', false);
  expect(stored).toMatchObject({ pinnedItems: newer.pinnedItems.slice(1).map((pin, order) => ({ ...pin, order })) });
});

test('a pin that is stored without its order can be removed, and no other is doubled', async () => {
  stored = { pinnedItems: ['c1', 'c2'].map((id) => ({ id, type: 'conversation' })) };
  scriptPortal(settingsEndpoint);
  await savePrimarySession('c3');
  await saveConversationPin('c1', false);
  expect(stored).toMatchObject({ pinnedItems: [{ id: 'c2' }] });
});

test('never sends the encryption configuration back', async () => {
  stored = { encryptionConfig: { key: 'secret' } };
  scriptPortal(settingsEndpoint);
  await saveConversationPin('c1', true);
  expect(stored).not.toHaveProperty('encryptionConfig');
});

test.each([
  ['fails', () => jsonAnswer({ error: 'Down' }, 500), 'Down'],
  ['is empty', () => new Response(''), 'Server did not return the account settings'],
  ['takes 30 s', () => new Promise<Response>(() => {}), 'The server did not answer in time.'],
])('a read that %s rejects its own change and not the next', async (_, firstAnswer, message) => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const sent = scriptPortal((request) => (sent.length === 1 ? firstAnswer() : settingsEndpoint(request)));

  const first = persistAccountSetting('timezone', 'lost').catch((error: unknown) => error);
  const second = persistAccountSetting('darkMode', 'dark');
  await vi.advanceTimersByTimeAsync(30_000);
  await second;

  expect(await first).toMatchObject({ message });
  expect(stored).toMatchObject({ timezone: 'Europe/Berlin', darkMode: 'dark' });
});

test('a sign-out drops the change that has only read and the one that waits', async () => {
  const sent = scriptPortal(async (request) => {
    await deleteSession();
    return settingsEndpoint(request);
  });
  const results = await Promise.allSettled([
    persistAccountSetting('darkMode', 'dark'),
    saveConversationPin('c1', true),
  ]);
  expect(results.map(({ status }) => status)).toEqual(['rejected', 'rejected']);
  expect(sent.map(({ method }) => method)).toEqual(['GET']);
});

test('a change that was read for one account is not saved for the next', async () => {
  const sent = scriptPortal(async (request) => {
    await deleteSession();
    await saveTokenResponse({ access_token: 'next', refresh_token: 'n' });
    return settingsEndpoint(request);
  });
  await expect(persistAccountSetting('darkMode', 'dark')).rejects.toThrow('The session ended');
  expect(sent.map(({ method }) => method)).toEqual(['GET']);
});

test('a save answered after the sign-out leaves nothing in the cache', async () => {
  scriptPortal(async (request) => {
    if (request.method === 'POST') await deleteSession();
    return settingsEndpoint(request);
  });
  await persistAccountSetting('darkMode', 'dark');
  expect(cached()).toBeUndefined();
});

test('after a save whose answer got lost, the cached document is stale', async () => {
  queryClient.setQueryData(queryKeys.settings, { darkMode: 'light' });
  const lost = () => Promise.reject(new TypeError('Connection reset'));
  scriptPortal((request) => (request.method === 'POST' ? lost() : settingsEndpoint(request)));
  await persistAccountSetting('darkMode', 'dark').catch(() => undefined);
  expect(queryClient.getQueryState(queryKeys.settings)).toMatchObject({ isInvalidated: true });
});

test('after an empty answer to the save, the cached document is read again', async () => {
  scriptPortal((request) => {
    const answer = settingsEndpoint(request);
    return request.method === 'POST' ? new Response('') : answer;
  });
  await queryClient.fetchQuery(settingsQuery);
  await persistAccountSetting('darkMode', 'dark');
  expect(cached()?.darkMode).toBe('dark');
});

test('after an empty answer to the save, the change is cached even if the next read fails', async () => {
  queryClient.setQueryData(queryKeys.settings, { orvaneMode: 'auto' });
  const sent = scriptPortal((request) => {
    const answer = settingsEndpoint(request);
    return sent.length === 1 ? answer : new Response('', { status: request.method === 'POST' ? 200 : 503 });
  });
  await persistAccountOrvaneMode('preview');
  expect(cached()?.orvaneMode).toBe('preview');
});

test("a screen's slow read from before the save does not bring the old value back", async () => {
  const slowRead = Promise.withResolvers<Response>();
  const sent = scriptPortal((request) => (sent.length === 1 ? slowRead.promise : settingsEndpoint(request)));
  const screenRead = queryClient.fetchQuery(settingsQuery);

  await persistAccountSetting('darkMode', 'dark');
  slowRead.resolve(jsonAnswer({ darkMode: 'light' }));
  await screenRead;

  expect(cached()?.darkMode).toBe('dark');
});
