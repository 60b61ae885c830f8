import { readdirSync, readFileSync, writeFileSync, mkdirSync } from 'node:fs';
import { get } from 'node:http';
import { get as getSecurely } from 'node:https';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { BUILT_IN_ACCOUNTS } from './seed/accounts.ts';
import { DEMO_CHATS } from './seed/ids.ts';
import { openPortal, temporaryFolder } from './testing/openPortal.ts';

/** `fetch` would tidy the path and the Host header. */
function statusOf(port: number, path: string, host: string) {
  return new Promise((resolve) => {
    get({ host: '127.0.0.1', port, path, headers: { host } }, (response) => resolve(response.resume().statusCode));
  });
}

test('takes the next port when the wanted one is taken, and says so', async () => {
  const lines: string[] = [];
  const first = await openPortal();
  const second = await openPortal({ port: first.port, log: (line) => lines.push(line) });
  expect(second.port).toBeGreaterThan(first.port);
  expect(lines).toEqual([`Port ${first.port} is taken, using ${second.port}.`]);
});

test('is unreachable while paused and comes back with its sessions', async () => {
  const portal = await openPortal();
  await portal.ask('GET', '/api/models');
  await portal.pause();
  await expect(portal.ask('GET', '/api/models')).rejects.toThrow('fetch failed');
  await portal.resume();
  expect((await portal.ask('GET', '/api/models')).status).toBe(200);
});

test.each(['/api/config/public', '/test/requests', '/'])('refuses %s under a foreign host name', async (path) => {
  const { port } = await openPortal();
  expect(await statusOf(port, path, 'localhost.evil.example')).toBe(403);
});

test('serves the app zipped and not for frames, its routes as the index page, and nothing outside its folder', async () => {
  const folder = temporaryFolder();
  const webDir = join(folder, 'web');
  mkdirSync(webDir);
  writeFileSync(join(webDir, 'index.html'), 'index');
  writeFileSync(join(webDir, 'app.js'), 'script');
  writeFileSync(join(folder, 'secret.txt'), 'secret');
  const { url } = await openPortal({ webDir });

  const script = await fetch(`${url}/app.js`);
  expect([script.headers.get('Content-Encoding'), await script.text()]).toEqual(['gzip', 'script']);
  for (const path of ['/chat/42', '/..%2Fsecret.txt']) {
    const page = await fetch(url + path);
    expect([page.headers.get('Content-Security-Policy'), await page.text()]).toEqual([
      "frame-ancestors 'none'",
      'index',
    ]);
  }
  for (const path of ['/api/nothing', '/_expo/old.js', '/%E0']) expect((await fetch(url + path)).status).toBe(404);
});

test('a restart keeps sessions and changes, and sets damaged files aside while the rest loads', async () => {
  const dataDir = temporaryFolder();
  const before = await openPortal({ dataDir });
  await before.ask('PATCH', `/api/storage?type=dialog&id=${DEMO_CHATS.short}`, { title: 'Eggs' });
  await before.ask('DELETE', `/api/storage?type=dialog&id=${DEMO_CHATS.long}`);
  const count = before.control.listConversations().length;
  await before.close();
  const folder = join(dataDir, 'users', BUILT_IN_ACCOUNTS[0]?.id ?? '', 'conversations');
  writeFileSync(join(folder, `${DEMO_CHATS.tools}.json`), '{"id": "cut of');
  writeFileSync(join(folder, `${DEMO_CHATS.files}.json`), '{"id": "x", "dialog": [null]}');

  const lines: string[] = [];
  const after = await openPortal({ dataDir, log: (line) => lines.push(line) });
  const index = await after.ask('GET', '/api/storage?type=index', undefined, before.tokens.access_token);
  expect(index.body.conversations).toHaveLength(count - 2);
  expect(after.control.readConversation(DEMO_CHATS.short)?.title).toBe('Eggs');
  expect(lines).toEqual([expect.stringContaining(DEMO_CHATS.tools), expect.stringContaining(DEMO_CHATS.files)]);
  const setAside = readdirSync(folder).filter((name) => name.includes('.damaged-'));
  expect(readFileSync(join(folder, setAside[0] ?? ''), 'utf8')).toBe('{"id": "cut of');
});

test('names its HTTPS port to organisations and makes the certificate only once', async () => {
  const dataDir = temporaryFolder();
  await (await openPortal({ dataDir, https: true })).close();
  const ca = readFileSync(join(dataDir, 'localhost.pem'), 'utf8');
  const portal = await openPortal({ dataDir, https: true });

  const { body } = await portal.ask('GET', '/api/auth/enterprise-domains');
  expect(body.data[0].portal_url).toBe(portal.httpsUrl);
  const status = await new Promise((resolve, reject) => {
    const address = `${portal.httpsUrl}/api/config/public`;
    getSecurely(address, { ca }, (response) => resolve(response.resume().statusCode)).on('error', reject);
  });
  expect(status).toBe(200);
});
