import { pathSegment, withQuery } from '@/core/media/mediaPaths';
import { asRecord, type UnknownRecord } from '@/core/values/narrow';
import { normalizePlaylistItems } from './thumbnails';
import { createRequests, type MediaStorageTransport } from './transport';

type Paging = { page?: number; limit?: number };
type Query = Parameters<typeof withQuery>[1];
type Vocabulary = { name: 'gallery' | 'playlist'; plural: string; cache?: 'no-store' };

/** Galleries and playlists have the same eight operations. */
function createCollectionClient(transport: MediaStorageTransport, { name, plural, cache }: Vocabulary) {
  const { send, read } = createRequests(transport);
  const listPath = `/api/${plural}`;
  const pathOf = (id: string) => `${listPath}/${pathSegment(id)}`;
  const collectionIn = (answer: UnknownRecord) => asRecord(answer[name]);

  return {
    list: ({ page = 1, limit = 20, ...query }: Paging & Query = {}) =>
      read(`Failed to fetch ${plural}`, { path: withQuery(listPath, { page, limit, ...query }), cache }),
    get: (id: string, query: Query) =>
      read(`Failed to fetch ${name}`, { path: withQuery(pathOf(id), query), cache }).then(collectionIn),
    create: (body: UnknownRecord) =>
      read(`Failed to create ${name}`, { method: 'POST', path: listPath, body }).then(collectionIn),
    update: (id: string, body: UnknownRecord) =>
      read(`Failed to update ${name}`, { method: 'PUT', path: pathOf(id), body }).then(collectionIn),
    remove: (id: string) => send(`Failed to delete ${name}`, { method: 'DELETE', path: pathOf(id) }),
    addItem: (id: string, body: UnknownRecord) =>
      read(`Failed to add item to ${name}`, { method: 'POST', path: `${pathOf(id)}/items`, body }).then(({ item }) =>
        asRecord(item),
      ),
    removeItem: (id: string, itemId: string) =>
      send(`Failed to remove item from ${name}`, {
        method: 'DELETE',
        path: `${pathOf(id)}/items/${pathSegment(itemId)}`,
      }),
    reorder: (id: string, body: UnknownRecord) =>
      send(`Failed to reorder ${name} items`, { method: 'PUT', path: `${pathOf(id)}/reorder`, body }),
  };
}

export function createGalleryStorageClient(transport: MediaStorageTransport) {
  const client = createCollectionClient(transport, { name: 'gallery', plural: 'galleries' });
  return {
    fetchGalleryList: (paging?: Paging) => client.list(paging),
    fetchGallery: (id: string, include_items = true, include_thumbnails = true) =>
      client.get(id, { include_items, include_thumbnails }),
    createGallery: client.create,
    updateGallery: client.update,
    deleteGallery: client.remove,
    addGalleryItem: client.addItem,
    removeGalleryItem: client.removeItem,
    reorderGalleryItems: client.reorder,
  };
}

export function createPlaylistStorageClient(transport: MediaStorageTransport) {
  const client = createCollectionClient(transport, { name: 'playlist', plural: 'playlists', cache: 'no-store' });
  return {
    fetchPlaylistList: (options?: Paging & { media_type?: 'music' | 'video' }) => client.list(options),
    fetchPlaylist: (id: string, include_items = true) => client.get(id, { include_items }).then(normalizePlaylistItems),
    createPlaylist: client.create,
    updatePlaylist: client.update,
    deletePlaylist: client.remove,
    addPlaylistItem: client.addItem,
    removePlaylistItem: client.removeItem,
    reorderPlaylistItems: client.reorder,
  };
}
