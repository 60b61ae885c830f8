import { expect, test } from 'vitest';
import { createGalleryStorageClient, createPlaylistStorageClient } from './collectionClients';
import { createMediaShareClient } from './createMediaShareClient';
import { createMusicStorageClient, createVideoStorageClient } from './itemClients';
import type { MediaStorageTransport } from './transport';

function connect(answer: unknown = { success: true }, init?: ResponseInit) {
  const sent: string[] = [];
  const warnings: string[] = [];
  const transport: MediaStorageTransport = {
    baseUrl: 'https://portal.example',
    warn: (...parts) => warnings.push(parts.join(': ')),
    async fetch(address, { method = 'GET' }) {
      const { pathname, search } = new URL(address);
      sent.push(`${method} ${pathname}${search}`);
      return Response.json(answer, init);
    },
  };
  return {
    sent,
    warnings,
    ...createGalleryStorageClient(transport),
    ...createPlaylistStorageClient(transport),
    ...createMusicStorageClient(transport),
    ...createVideoStorageClient(transport),
    ...createMediaShareClient(transport),
  };
}

test.each(['../storage?type=dialog&id=1', '..', '.', 'a#b'])(
  'the id "%s" stays one segment of its path',
  async (id) => {
    const client = connect();
    await client.deleteGallery(id);
    await client.removePlaylistItem(id, id);
    await client.deleteMusicTrack(id);
    await client.toggleVideoExpiry(id, true);
    await client.deleteMediaShare(id);
    expect(client.sent.join('\n')).toMatch(
      /^DELETE \/api\/galleries\/([^/?]+)\nDELETE \/api\/playlists\/\1\/items\/\1\nDELETE \/api\/music\/\1\nPUT \/api\/video\/\1\/expiry\nDELETE \/api\/media-shares\/\1$/,
    );
  },
);

test('lists send the options that are set', async () => {
  const client = connect();
  await client.fetchPlaylistList({ media_type: 'video' });
  await client.fetchMusicList();
  await client.fetchVideoList({ include_thumbnails: false, page: 2 });
  expect(client.sent).toEqual([
    'GET /api/playlists?page=1&limit=20&media_type=video',
    'GET /api/music',
    'GET /api/video?page=2&include_thumbnails=false',
  ]);
});

test("a failure has the portal's text, else the operation's", async () => {
  await expect(connect({ error: 'Full' }, { status: 400 }).createGallery({})).rejects.toThrow('Full');
  await expect(connect('no record').fetchGalleryList()).rejects.toThrow('Failed to fetch galleries');
  await expect(connect({}, { status: 502, statusText: 'Bad Gateway' }).fetchVideo('v')).rejects.toThrow(
    'Failed to fetch video: Bad Gateway',
  );
  await expect(connect({ success: false }).fetchMusicTrack('m')).rejects.toThrow('Failed to fetch music track');
  await expect(connect({ success: false, error: 'In use' }).deleteGallery('g')).rejects.toThrow('In use');
});

test('an incomplete share fails, and its link stays out of the log', async () => {
  const client = connect({ share: { short_id: 'secret' } });
  await expect(client.createMediaShare({ media_type: 'image', media_id: 'i' })).rejects.toThrow('missing share data');
  expect(client.warnings).toEqual(['createMediaShare: Invalid response structure']);
});
