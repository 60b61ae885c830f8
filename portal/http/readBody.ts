import type { IncomingMessage } from 'node:http';
import { isRecord, type JsonRecord } from '../values.ts';
import { Refusal } from './reply.ts';

const MAX_BODY_BYTES = 64 * 1024 * 1024;

export async function readBody(request: IncomingMessage): Promise<{ body: JsonRecord; bytes: Buffer<ArrayBuffer> }> {
  const pieces: Buffer[] = [];
  let size = 0;
  // Too large a body is still read to its end: a browser doesn't look at an answer while it is sending.
  for await (const piece of request as AsyncIterable<Buffer>) {
    size += piece.length;
    if (size <= MAX_BODY_BYTES) pieces.push(piece);
  }
  if (size > MAX_BODY_BYTES) throw new Refusal(413, 'The request is too large');
  const bytes = Buffer.concat(pieces);
  return { body: parseFields(bytes, request.headers['content-type'] ?? ''), bytes };
}

function parseFields(bytes: Buffer, contentType: string): JsonRecord {
  if (bytes.length === 0 || contentType.startsWith('multipart/form-data')) return {};
  if (contentType.startsWith('application/x-www-form-urlencoded')) {
    return Object.fromEntries(new URLSearchParams(bytes.toString()));
  }
  if (!contentType.startsWith('application/json')) throw new Refusal(415, 'Send the body as application/json');
  const value = parseJson(bytes.toString());
  if (Array.isArray(value)) return { items: value };
  if (!isRecord(value)) throw new Refusal(400, 'The body must be a JSON object');
  return value;
}

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    throw new Refusal(400, 'The body is not valid JSON');
  }
}
