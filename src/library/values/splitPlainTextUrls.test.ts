import { expect, test } from 'vitest';
import { splitPlainTextUrls } from './splitPlainTextUrls';

test('addresses run to the next white space, with no empty runs around them', () => {
  expect(splitPlainTextUrls('https://a.example, HTTP://no or http://b')).toEqual([
    { kind: 'url', text: 'https://a.example,', href: 'https://a.example,' },
    { kind: 'text', text: ' HTTP://no or ' },
    { kind: 'url', text: 'http://b', href: 'http://b' },
  ]);
  expect(splitPlainTextUrls('')).toEqual([]);
});
