import { expect, it } from 'vitest';
import {
  buildWebgetSourceCards,
  buildWebsearchRawFallbackCard,
  buildWebsearchSourceCards,
  faviconUrlForHost,
  partitionSourceCards,
} from './sourceCards';
import { parseWebgetPagesFromYaml } from './webgetPages';

it('makes page cards, with a translated title and a preview for failures only', () => {
  const pages = [
    { url: 'https://www.a.example/x', text: 'T' },
    { url: 'no-scheme', text: ' Not\n found ', statusCode: 404 },
    ...parseWebgetPagesFromYaml('url: u\noutput: { error: No }'),
  ];
  const cards = buildWebgetSourceCards(pages, {
    unableToFetchTitle: 'Fehler',
    faviconServiceUrl: 'https://i.example/{host}',
  });
  expect(partitionSourceCards(cards)).toMatchObject({
    successCards: [{ id: 'webget-0-https://www.a.example/x', title: 'a.example', previewText: undefined }],
    errorCards: [
      { title: 'Fehler', sourceName: 'no-scheme', faviconUrl: '', previewText: 'Not found' },
      { title: 'Fehler', previewText: 'No' },
    ],
  });
});

it('cuts result previews beyond 120 characters', () => {
  const results = [120, 121, 0].map((length) => ({
    title: '',
    href: 'https://a.example',
    snippet: 'x'.repeat(length),
  }));
  const cards = buildWebsearchSourceCards(results, { faviconServiceUrl: 'https://i.example/{host}' });
  expect(cards.map((card) => card.previewText)).toEqual(['x'.repeat(120), `${'x'.repeat(119)}…`, undefined]);
  expect(cards[0]).toMatchObject({ title: 'a.example', faviconUrl: 'https://i.example/a.example' });
});

it('puts unreadable output on an error card', () => {
  expect(buildWebsearchRawFallbackCard('raw', { rawPreview: 'P' })).toMatchObject({
    title: 'Web search results (raw)',
    sourceName: 'P',
    previewText: 'P',
    isError: true,
    rawPayload: { rawYaml: 'raw' },
  });
});

it.each([
  ['a.example', undefined, ''],
  ['a&b', 'https://i.example/icon', 'https://i.example/icon?domain=a%26b&size=64'],
  ['a', 'https://i.example/?v=2', 'https://i.example/?v=2&domain=a&size=64'],
  ['a', 'https://i.example/{host}?s={size}', 'https://i.example/a?s=64'],
  ['\uD800', 'https://i.example/{host}', ''],
])('asks for the icon of %j at %s', (host, service, url) => expect(faviconUrlForHost(host, service)).toBe(url));
