import { expect, test } from 'vitest';
import { runSessionEndCleanups } from '@/api/session/sessionCleanup';
import { saveSession } from '@/api/session/tokenStore';
import { fakeCacheFiles } from '@/platform/files/cacheFiles.fake';
import { scriptPortal } from '@/testing/scriptedPortal';
import { resolveAuthorizedSource } from './authorizedSource';
import { downloadMediaToCache, findCachedMediaFile, MEDIA_CACHE_FOLDER, obtainMediaFile } from './mediaFileCache';
import { holdObjectUrl } from './objectUrls';

const PORTAL = 'https://portal.example';
const file = (type = 'audio/mpeg') => new Response('bytes', { headers: { 'Content-Type': type } });
const signIn = () =>
  saveSession({ instanceDomain: PORTAL, clientId: null, tokens: { access_token: 'secret', refresh_token: 'r' } });

test('a file is named by kind, id and content type, and downloaded once', async () => {
  const sent = scriptPortal(() => file('Audio/AAC; rate=1'));
  const { uri } = await obtainMediaFile('music', '../a b', '/api/music/1/stream');
  expect(await obtainMediaFile('music', '../a b', '/another/path')).toEqual({ uri, mimeType: null });
  expect([fakeCacheFiles.namesIn(MEDIA_CACHE_FOLDER), sent.length]).toEqual([['music-___a_b.m4a'], 1]);
});

test.each([
  ['/api/x', `${PORTAL}/api/x`, 'Bearer secret'],
  ['.other.example/x', `${PORTAL}/.other.example/x`, 'Bearer secret'],
  ['HTTPS://other.example/x', 'HTTPS://other.example/x', undefined],
])('the token goes to the portal only: %s', async (given, address, token) => {
  await signIn();
  const sent = scriptPortal(() => file());
  await downloadMediaToCache('music', '1', given);
  const source = await resolveAuthorizedSource(given);
  expect([sent[0]?.url, sent[0]?.headers.get('Authorization') ?? undefined]).toEqual([address, token]);
  expect([source?.uri, source?.headers?.Authorization]).toEqual([address, token]);
});

test('a download that ends after its session writes nothing', async () => {
  const body = new TransformStream<Uint8Array>();
  const sent = scriptPortal(() => new Response(body.readable));
  const download = downloadMediaToCache('image', '1', '/api/images/1');
  await expect.poll(() => sent).toHaveLength(1);
  await runSessionEndCleanups();
  void body.writable.close();
  await expect(download).rejects.toThrow('cancelled');
  expect(findCachedMediaFile('image', '1')).toBeNull();
});

test('views share one fetch, keep what arrived, and give up what the last of them leaves unfinished', async () => {
  const sent = scriptPortal(({ path }) => (path === '/slow' ? new Promise(() => {}) : file('image/png')));
  const views = [holdObjectUrl('/quick'), holdObjectUrl('/quick')];
  views[0]!.release();
  const address = await views[1]!.objectUrl;
  views[1]!.release();
  expect([await holdObjectUrl('/quick').objectUrl, sent.length]).toEqual([address, 1]);

  const slow = holdObjectUrl('/slow');
  slow.release();
  await expect(slow.objectUrl).rejects.toMatchObject({ name: 'AbortError' });

  await runSessionEndCleanups();
  expect(await holdObjectUrl('/quick').objectUrl).not.toBe(address);
});
