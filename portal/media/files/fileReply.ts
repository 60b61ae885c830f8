import type { WholeReply } from '../../http/reply.ts';

export type MediaFile = { type: string; bytes: Buffer };

/** The whole file, or the part that a `Range` header asks for. Players need that to seek. */
export function fileReply({ type, bytes }: MediaFile, range?: string): WholeReply {
  const headers = { 'Content-Type': type, 'Accept-Ranges': 'bytes' };
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(range ?? '') ?? [];
  if (!from && !to) return { status: 200, headers, body: bytes };

  const last = bytes.length - 1;
  const start = from ? Number(from) : Math.max(0, bytes.length - Number(to));
  const end = from && to ? Math.min(Number(to), last) : last;
  if (start > end) return { status: 416, headers: { 'Content-Range': `bytes */${bytes.length}` } };
  const part = { ...headers, 'Content-Range': `bytes ${start}-${end}/${bytes.length}` };
  return { status: 206, headers: part, body: bytes.subarray(start, end + 1) };
}
