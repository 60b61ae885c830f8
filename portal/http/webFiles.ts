import { readFile, stat } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join, resolve, sep } from 'node:path';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';
import { isFromThisMachine } from './isFromThisMachine.ts';
import type { WholeReply } from './reply.ts';

const CONTENT_TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.txt': 'text/plain; charset=utf-8',
  '.json': 'application/json',
  '.map': 'application/json',
  '.webmanifest': 'application/manifest+json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.ttf': 'font/ttf',
  '.woff2': 'font/woff2',
};
const COMPRESSIBLE = /^text\/|json|svg|ttf/;
const CONTENT_HASH_IN_NAME = /[.-][0-9a-f]{32}[.@]/;

// Shared by all portals of a process: every browser test starts one, and the bundle is megabytes.
const zipped = new Map<string, { modifiedMs: number; bytes: Promise<Buffer> }>();

/** Serves the exported app. An unknown path gets index.html, since the app's routes are no files. */
export function createWebFiles(webDir: string | undefined) {
  return async (request: IncomingMessage, response: ServerResponse): Promise<void> => {
    const { status, headers, body } = await replyFor(request, webDir).catch(() => plain(404, 'Not found'));
    response.writeHead(status, headers).end(body);
  };
}

async function replyFor(request: IncomingMessage, webDir: string | undefined): Promise<WholeReply> {
  if (!isFromThisMachine(request)) return plain(403, 'The local portal serves this machine only');
  if (!webDir || (request.method !== 'GET' && request.method !== 'HEAD')) return plain(404, 'Not found');

  const root = resolve(webDir);
  const wanted = join(root, decodeURIComponent(request.url?.split('?')[0] ?? '/'));
  const found = wanted.startsWith(root + sep) && (await stat(wanted).catch(() => undefined))?.isFile();
  // A script of an older export must fail as missing, not as a syntax error in HTML.
  if (!found && wanted.startsWith(join(root, '_expo'))) return plain(404, 'Not found');
  const file = found ? wanted : join(root, 'index.html');

  const type = CONTENT_TYPES[extname(file)] ?? 'application/octet-stream';
  const headers = {
    'Content-Type': type,
    'Cache-Control': CONTENT_HASH_IN_NAME.test(file) ? 'max-age=31536000, immutable' : 'no-cache',
    Vary: 'Accept-Encoding',
    // Another page could show the signed-in app inside it and lead the user's taps. Only a header forbids that.
    'Content-Security-Policy': "frame-ancestors 'none'",
  };
  if (COMPRESSIBLE.test(type) && request.headers['accept-encoding']?.includes('gzip')) {
    return { status: 200, headers: { ...headers, 'Content-Encoding': 'gzip' }, body: await readZipped(file) };
  }
  return { status: 200, headers, body: await readFile(file) };
}

async function readZipped(file: string): Promise<Buffer> {
  const { mtimeMs } = await stat(file);
  const kept = zipped.get(file);
  if (kept?.modifiedMs === mtimeMs) return kept.bytes;
  const bytes = promisify(gzip)(await readFile(file));
  zipped.set(file, { modifiedMs: mtimeMs, bytes });
  return bytes;
}

function plain(status: number, body: string): WholeReply {
  return { status, headers: { 'Content-Type': 'text/plain; charset=utf-8' }, body };
}
