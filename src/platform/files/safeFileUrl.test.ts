import { resolveObjectURL } from 'node:buffer';
import { expect, test } from 'vitest';
import { safeFileUrl, safeFileType } from './safeFileUrl';

test.each([
  ['image/png', 'image/png'],
  ['Audio/MPEG; rate=1', 'audio/mpeg'],
  ['text/html', 'application/octet-stream'],
  ['image/odd+xml', 'application/octet-stream'],
  [null, 'application/octet-stream'],
])('a file of the type %j is opened as %s', (mimeType, shown) => {
  const address = safeFileUrl(new Blob(['x'], { type: safeFileType(mimeType) }), 'x');
  expect(resolveObjectURL(address)?.type).toBe(shown);
});

test('a picture in SVG has no origin', () => {
  const file = new Blob(['<svg/>'], { type: safeFileType('image/SVG+xml; charset=utf-8') });
  expect(safeFileUrl(file, '<svg/>')).toBe(`data:image/svg+xml;base64,${btoa('<svg/>')}`);
});
