import { parseTime } from '@/core/time/parseTime';
import { asRecord, asText, finiteNumber, recordsIn } from '@/core/values/narrow';

const MAX_TITLE_LENGTH = 64;

export type ShareListItem = {
  id: string;
  secretUuid: string;
  shareType: 'public' | 'private';
  createdAt: string | undefined;
  expiresAt: string | undefined;
  accessCount: number;
  conversationId: string | undefined;
  title: string;
};

function firstUserLine(dialogContent: unknown): string {
  const node = recordsIn(dialogContent).find(({ type, text }) => type === 'user' && typeof text === 'string');
  const [line = ''] = (asText(node?.text) ?? '').trim().split(/[\r\n]/, 1);
  return line.length > MAX_TITLE_LENGTH ? `${line.slice(0, MAX_TITLE_LENGTH - 3)}...` : line;
}

/** Newest first. A link without a readable time comes last. */
export function normalizeShareList(answer: unknown): ShareListItem[] {
  const holder = asRecord(answer);
  const createdAt = (item: ShareListItem) => parseTime(item.createdAt) ?? 0;
  return recordsIn(holder ? (holder.shares ?? holder.items ?? holder.data) : answer)
    .map((record): ShareListItem => ({
      id: asText(record.id) ?? '',
      secretUuid: asText(record.secretUuid) ?? '',
      shareType: record.shareType === 'public' ? 'public' : 'private',
      createdAt: asText(record.createdAt),
      expiresAt: asText(record.expiresAt),
      accessCount: finiteNumber(record.accessCount) ?? 0,
      conversationId: asText(record.conversationId),
      title: firstUserLine(record.dialogContent),
    }))
    .filter(({ id }) => id !== '')
    .sort((a, b) => createdAt(b) - createdAt(a));
}

export function isShareExpired(expiresAt: string | undefined, now = Date.now()): boolean {
  return (parseTime(expiresAt) ?? Infinity) <= now;
}
