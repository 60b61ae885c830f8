import { randomBytes, randomUUID } from 'node:crypto';
import { escapeHtml, htmlPage } from '../http/htmlPage.ts';
import { json, NO_CONTENT, Refusal } from '../http/reply.ts';
import { openRoute, requireOneOf, requireText, route, type Call, type SignedInCall } from '../http/route.ts';
import { textOrEmpty } from '../values.ts';
import { contentFile, dataAddress } from './files/itemFiles.ts';
import { requireItem } from './libraryRoutes.ts';
import { MEDIA_TYPES, type MediaShare } from './MediaRecords.ts';
import { serializeItem } from './serializeItem.ts';

const serializeShare = ({ id, shortId, title }: MediaShare) => ({ id, short_id: shortId, title });

function createShare({ data, body }: SignedInCall) {
  const item = requireItem(data, requireOneOf(body, 'media_type', MEDIA_TYPES), requireText(body, 'media_id'));
  const shortId = randomBytes(9).toString('base64url');
  const share = { id: randomUUID(), shortId, mediaId: item.id, title: textOrEmpty(body.title) };
  data.media.shares.set(share.id, share);
  return json({ share: serializeShare(share) }, 201);
}

function findShared({ portal, id }: Call) {
  for (const { media } of portal.accounts.allData()) {
    const share = media.shares.all().find(({ shortId }) => shortId === id);
    const item = share && media.items.get(share.mediaId);
    if (item) return { item, title: share.title || 'Shared media' };
  }
  throw new Refusal(404, 'This link is no longer shared');
}

function sharedPage(call: Call) {
  const { item, title } = findShared(call);
  const source = `src="${dataAddress(contentFile(item))}" style="max-width: 100%"`;
  const elements = {
    image: `<img ${source} alt="${escapeHtml(title)}">`,
    music: `<audio ${source} controls></audio>`,
    video: `<video ${source} controls></video>`,
  };
  return htmlPage(title, elements[item.type]);
}

export const mediaShareRoutes = [
  route('POST', '/api/media-shares', createShare),
  route('DELETE', '/api/media-shares/:id', ({ data, id }) => {
    if (!data.media.shares.delete(id)) throw new Refusal(404, 'Share not found');
    return NO_CONTENT;
  }),
  route('GET', '/api/media-shares/by-media/:type/:id', ({ data, id }) =>
    json({
      shares: data.media.shares
        .all()
        .filter(({ mediaId }) => mediaId === id)
        .map(serializeShare),
    }),
  ),
  openRoute('GET', '/api/public/media/:id', (call) => {
    const { item, title } = findShared(call);
    return json({ ...serializeItem(item), media_type: item.type, title });
  }),
  openRoute('GET', '/p/:id', sharedPage),
];
