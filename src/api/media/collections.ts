// Galleries and playlists behind one interface, so that the screens can treat them alike.
import { deletedOrGone } from '@/api/client/ApiError';
import { requireDocument } from '@/api/client/responseBody';
import {
  collectionIdOf,
  collectionKindOf,
  toCollectionContent,
  toCollectionRows,
  type CollectionKind,
  type CollectionRow,
} from '@/core/media/library/collections';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { galleryApi, playlistApi } from './storageClients';

const FIRST_PAGE = { page: 1, limit: 50 };

export async function fetchCollectionRows(type: MediaRunType): Promise<CollectionRow[]> {
  if (type === 'image') return toCollectionRows('gallery', (await galleryApi.fetchGalleryList(FIRST_PAGE)).galleries);
  return toCollectionRows(
    'playlist',
    (await playlistApi.fetchPlaylistList({ ...FIRST_PAGE, media_type: type })).playlists,
  );
}

/** Returns the new collection's id. */
export async function createCollection(type: MediaRunType, name: string): Promise<string> {
  const created =
    type === 'image' ? galleryApi.createGallery({ name }) : playlistApi.createPlaylist({ name, media_type: type });
  const kind = collectionKindOf(type);
  const id = collectionIdOf(kind, await created);
  if (!id) throw new Error(`Server did not return the ${kind}`);
  return id;
}

export function collectionRequests(kind: CollectionKind, id: string) {
  const isGallery = kind === 'gallery';
  return {
    read: async () => {
      const record = await (isGallery ? galleryApi.fetchGallery(id) : playlistApi.fetchPlaylist(id));
      return toCollectionContent(kind, requireDocument(record, `the ${kind}`));
    },
    add: (mediaId: string) =>
      isGallery
        ? galleryApi.addGalleryItem(id, { image_id: mediaId })
        : playlistApi.addPlaylistItem(id, { media_id: mediaId }),
    removeItem: (itemId: string) =>
      deletedOrGone((isGallery ? galleryApi.removeGalleryItem : playlistApi.removePlaylistItem)(id, itemId)),
    reorder: (item_ids: string[]) =>
      (isGallery ? galleryApi.reorderGalleryItems : playlistApi.reorderPlaylistItems)(id, { item_ids }),
    rename: (name: string) => (isGallery ? galleryApi.updateGallery : playlistApi.updatePlaylist)(id, { name }),
    delete: () => deletedOrGone((isGallery ? galleryApi.deleteGallery : playlistApi.deletePlaylist)(id)),
  };
}
