import { randomUUID } from 'node:crypto';
import { json, NO_CONTENT, Refusal } from '../http/reply.ts';
import { requireOneOf, requireText, route, type SignedInCall } from '../http/route.ts';
import type { AccountData } from '../storage/AccountData.ts';
import { isoNow, textOrEmpty } from '../values.ts';
import { fileReply } from './files/fileReply.ts';
import { contentFile, previewFile } from './files/itemFiles.ts';
import { MEDIA_TYPES, newestFirst, type MediaItem, type MediaType } from './MediaRecords.ts';
import { paginate } from './paginate.ts';
import { serializeItem } from './serializeItem.ts';

const PATHS = { image: '/api/images', music: '/api/music', video: '/api/video' };
const LIST_KEYS = { image: 'images', music: 'music', video: 'videos' };
const NOT_FOUND = { image: 'Image not found', music: 'Track not found', video: 'Video not found' };

export function requireItem(data: AccountData, type: MediaType, id: string): MediaItem {
  const item = data.media.items.get(id);
  if (item?.type !== type) throw new Refusal(404, NOT_FOUND[type]);
  return item;
}

function listItems({ data, url }: SignedInCall, type: MediaType) {
  const items = newestFirst(data.media.items.all()).filter((item) => item.type === type);
  return json({ [LIST_KEYS[type]]: paginate(items, url).map(serializeItem), total: items.length });
}

/** Pictures that were uploaded share this address with generated ones, but aren't in the library. */
function sendImage({ data, id, url }: SignedInCall) {
  const upload = data.records.images.get(id);
  if (upload)
    return fileReply({ type: textOrEmpty(upload.type), bytes: Buffer.from(textOrEmpty(upload.base64), 'base64') });
  const item = requireItem(data, 'image', id);
  return fileReply(url.searchParams.get('size') === 'preview' ? previewFile(item) : contentFile(item));
}

function deleteItem({ data, id }: SignedInCall, type: MediaType) {
  const { items, collections, shares } = data.media;
  items.delete(requireItem(data, type, id).id);
  for (const collection of collections.all()) {
    collections.set(collection.id, {
      ...collection,
      entries: collection.entries.filter(({ mediaId }) => mediaId !== id),
    });
  }
  for (const share of shares.all()) if (share.mediaId === id) shares.delete(share.id);
  return json({ success: true });
}

function storeItem({ data, body }: SignedInCall, type: MediaType) {
  const details = { title: textOrEmpty(body.title), prompt: textOrEmpty(body.prompt) };
  const item = { ...details, id: randomUUID(), type, createdAt: isoNow() };
  data.media.items.set(item.id, item);
  return json(serializeItem(item), 201);
}

export const libraryRoutes = [
  route('GET', '/api/images/:id', sendImage),
  route('GET', '/api/video/:id/thumbnail', ({ data, id }) => fileReply(previewFile(requireItem(data, 'video', id)))),
  route('PUT', '/api/video/:id/expiry', ({ data, id, body }) => {
    const expiryDisabled = requireOneOf(body, 'expiry_disabled', [true, false]);
    data.media.items.set(id, { ...requireItem(data, 'video', id), expiryDisabled });
    return json({ success: true });
  }),
  ...MEDIA_TYPES.flatMap((type) => [
    route('GET', PATHS[type], (call) => listItems(call, type)),
    route('DELETE', `${PATHS[type]}/:id`, (call) => deleteItem(call, type)),
    route('PATCH', `${PATHS[type]}/:id`, ({ data, id, body }) => {
      data.media.items.set(id, { ...requireItem(data, type, id), title: requireText(body, 'title') });
      return NO_CONTENT;
    }),
  ]),
  ...(['music', 'video'] as const).flatMap((type) => [
    route('POST', PATHS[type], (call) => storeItem(call, type)),
    route('GET', `${PATHS[type]}/:id`, ({ data, id }) =>
      json({ success: true, [type]: serializeItem(requireItem(data, type, id)) }),
    ),
    route('GET', `${PATHS[type]}/:id/stream`, ({ data, id, headers }) =>
      fileReply(contentFile(requireItem(data, type, id)), headers.range),
    ),
  ]),
];
