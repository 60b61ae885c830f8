import { mediaItemPath, mediaLibraryPath, withQuery } from '@/core/media/mediaPaths';
import { asRecord, nonBlankText, type UnknownRecord } from '@/core/values/narrow';
import { readAnswer, sendCall, type MediaStorageTransport, type StorageCall } from './transport';

type ListOptions = { page?: number; limit?: number; source?: string; provider?: string };

/** The operations that stored tracks and stored videos share. These services report most outcomes in `success`. */
function createItemClient(transport: MediaStorageTransport, type: 'music' | 'video', noun: string) {
  async function read(failure: string, call: StorageCall): Promise<UnknownRecord> {
    const response = await sendCall(transport, { ...call, credentials: transport.credentials });
    if (!response.ok) throw new Error(`${failure}: ${response.statusText}`);
    return readAnswer(response, failure);
  }

  async function readSuccess(failure: string, call: StorageCall): Promise<UnknownRecord> {
    const answer = await read(failure, call);
    if (answer.success !== true) throw new Error(nonBlankText(answer.error) ?? failure);
    return answer;
  }

  return {
    readSuccess,
    list: ({ page, limit, source, provider }: ListOptions = {}, include_thumbnails?: boolean) => {
      const path = withQuery(mediaLibraryPath(type), { page, limit, source, provider, include_thumbnails });
      return read(`Failed to fetch ${type} list`, { path });
    },
    get: async (id: string) =>
      asRecord((await readSuccess(`Failed to fetch ${noun}`, { path: mediaItemPath(type, id) }))[type]) ?? {},
    remove: async (id: string) => {
      await readSuccess(`Failed to delete ${noun}`, { method: 'DELETE', path: mediaItemPath(type, id) });
    },
    store: (body: UnknownRecord) =>
      read(`Failed to store ${noun}`, { method: 'POST', path: mediaLibraryPath(type), body }),
  };
}

export function createMusicStorageClient(transport: MediaStorageTransport) {
  const client = createItemClient(transport, 'music', 'music track');
  const fetchMusicList = (options?: ListOptions) => client.list(options);
  return {
    fetchMusicList,
    fetchMusicTrackSummaries: fetchMusicList,
    fetchMusicTrack: client.get,
    deleteMusicTrack: client.remove,
    storeMusicTrack: client.store,
  };
}

export function createVideoStorageClient(transport: MediaStorageTransport) {
  const client = createItemClient(transport, 'video', 'video');
  return {
    fetchVideoList: (options?: ListOptions & { include_thumbnails?: boolean }) =>
      client.list(options, options?.include_thumbnails),
    fetchVideo: client.get,
    deleteVideo: client.remove,
    storeVideo: client.store,
    async toggleVideoExpiry(id: string, expiry_disabled: boolean) {
      const path = `${mediaItemPath('video', id)}/expiry`;
      await client.readSuccess('Failed to toggle video expiry', { method: 'PUT', path, body: { expiry_disabled } });
    },
  };
}
