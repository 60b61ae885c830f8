// Galleries and playlists are one kind of record under two vocabularies.
import { randomUUID } from 'node:crypto';
import { json, NO_CONTENT, Refusal } from '../http/reply.ts';
import { requireOneOf, requireText, route, type SignedInCall } from '../http/route.ts';
import { isoNow } from '../values.ts';
import { dataAddress, previewFile } from './files/itemFiles.ts';
import { requireItem } from './libraryRoutes.ts';
import { newestFirst, type MediaCollection } from './MediaRecords.ts';
import { paginate } from './paginate.ts';

const KINDS = [
  { name: 'gallery', plural: 'galleries', mediaKey: 'image_id', notFound: 'Gallery not found' },
  { name: 'playlist', plural: 'playlists', mediaKey: 'media_id', notFound: 'Playlist not found' },
] as const;

function routesOf({ name, plural, mediaKey, notFound }: (typeof KINDS)[number]) {
  const path = `/api/${plural}`;
  const isOfKind = ({ type }: MediaCollection) => (type === 'image') === (name === 'gallery');

  function find({ data, id }: SignedInCall): MediaCollection {
    const collection = data.media.collections.get(id);
    if (!collection || !isOfKind(collection)) throw new Refusal(404, notFound);
    return collection;
  }

  function summary(collection: MediaCollection) {
    const { id, type, entries } = collection;
    return { [`${name}_id`]: id, name: collection.name, media_type: type, item_count: entries.length };
  }

  function save({ data }: SignedInCall, collection: MediaCollection) {
    data.media.collections.set(collection.id, collection);
    return json({ [name]: summary(collection) });
  }

  function list({ data, url }: SignedInCall) {
    const wanted = url.searchParams.get('media_type');
    const all = newestFirst(data.media.collections.all()).filter(isOfKind);
    return json({
      [plural]: paginate(
        all.filter(({ type }) => !wanted || type === wanted),
        url,
      ).map(summary),
    });
  }

  function read(call: SignedInCall) {
    const collection = find(call);
    if (call.url.searchParams.get('include_items') !== 'true') return json({ [name]: summary(collection) });
    const items = collection.entries.map(({ id, mediaId }) => {
      const item = requireItem(call.data, collection.type, mediaId);
      const thumbnail = item.lacksThumbnail ? undefined : dataAddress(previewFile(item));
      const ids = { item_id: id, [mediaKey]: mediaId, [`${item.type}_id`]: mediaId };
      return { ...ids, title: item.title, prompt: item.prompt, thumbnail };
    });
    return json({ [name]: { ...summary(collection), items } });
  }

  function create(call: SignedInCall) {
    const type = name === 'gallery' ? 'image' : requireOneOf(call.body, 'media_type', ['music', 'video'] as const);
    return save(call, {
      id: randomUUID(),
      type,
      name: requireText(call.body, 'name'),
      createdAt: isoNow(),
      entries: [],
    });
  }

  function addEntry(call: SignedInCall) {
    const collection = find(call);
    const mediaId = requireItem(call.data, collection.type, requireText(call.body, mediaKey)).id;
    if (collection.entries.some((entry) => entry.mediaId === mediaId))
      throw new Refusal(409, `It is already in this ${name}`);
    const entry = { id: randomUUID(), mediaId };
    save(call, { ...collection, entries: [...collection.entries, entry] });
    return json({ item: { item_id: entry.id, [mediaKey]: mediaId } }, 201);
  }

  function removeEntry(call: SignedInCall) {
    const collection = find(call);
    const entryId = call.url.pathname.split('/').at(-1);
    const entries = collection.entries.filter(({ id }) => id !== entryId);
    if (entries.length === collection.entries.length) throw new Refusal(404, 'Item not found');
    save(call, { ...collection, entries });
    return NO_CONTENT;
  }

  function reorder(call: SignedInCall) {
    const collection = find(call);
    const order: unknown[] = Array.isArray(call.body.item_ids) ? call.body.item_ids : [];
    if (order.length !== collection.entries.length || !collection.entries.every(({ id }) => order.includes(id))) {
      throw new Refusal(400, `"item_ids" must name exactly the items of the ${name}`);
    }
    save(call, {
      ...collection,
      entries: collection.entries.toSorted((a, b) => order.indexOf(a.id) - order.indexOf(b.id)),
    });
    return NO_CONTENT;
  }

  return [
    route('GET', path, list),
    route('POST', path, create),
    route('GET', `${path}/:id`, read),
    route('PUT', `${path}/:id`, (call) => save(call, { ...find(call), name: requireText(call.body, 'name') })),
    route('DELETE', `${path}/:id`, (call) => {
      call.data.media.collections.delete(find(call).id);
      return NO_CONTENT;
    }),
    route('POST', `${path}/:id/items`, addEntry),
    route('DELETE', `${path}/:id/items/:entry`, removeEntry),
    route('PUT', `${path}/:id/reorder`, reorder),
  ];
}

export const collectionRoutes = KINDS.flatMap(routesOf);
