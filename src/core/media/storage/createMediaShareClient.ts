import { pathSegment } from '@/core/media/mediaPaths';
import { firstIdText, type MediaRunType } from '@/core/media/mediaTypes';
import { asList, asRecord, asText, type UnknownRecord } from '@/core/values/narrow';
import { createRequests, type MediaStorageTransport } from './transport';

export type MediaShareRecord = UnknownRecord & { id: string; short_id: string };

const SHARES = '/api/media-shares';

function toShareRecord(value: unknown): MediaShareRecord {
  const share = asRecord(value);
  return { ...share, id: firstIdText(share?.id), short_id: asText(share?.short_id) ?? '' };
}

export function createMediaShareClient(transport: MediaStorageTransport) {
  const { send, read } = createRequests(transport);
  return {
    async createMediaShare(body: {
      media_type: MediaRunType;
      media_id: string;
      title?: string;
    }): Promise<MediaShareRecord> {
      const share = toShareRecord((await read('Failed to create share', { method: 'POST', path: SHARES, body })).share);
      if (share.id && share.short_id) return share;
      transport.warn?.('createMediaShare', 'Invalid response structure');
      throw new Error('Invalid share response: missing share data');
    },

    deleteMediaShare: (id: string) =>
      send('Failed to delete share', { method: 'DELETE', path: `${SHARES}/${pathSegment(id)}` }),

    async listMediaSharesForItem(type: MediaRunType, id: string): Promise<MediaShareRecord[]> {
      const { shares } = await read('Failed to fetch shares', {
        path: `${SHARES}/by-media/${type}/${pathSegment(id)}`,
      });
      return asList(shares)
        .map(toShareRecord)
        .filter(({ short_id }) => {
          if (!short_id) transport.warn?.('listMediaSharesForItem', 'Filtering out share with invalid short_id');
          return short_id !== '';
        });
    },

    getSharedMedia: (shortId: string) =>
      read('Failed to access shared media', {
        path: `/api/public/media/${pathSegment(shortId)}`,
        credentials: undefined,
      }),
  };
}
