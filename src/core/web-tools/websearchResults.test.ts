import { expect, it } from 'vitest';
import { mergeWebsearchOutputs, parseWebsearchResultsFromYaml } from './websearchResults';

const READABLE = 'query: q\noutput:\n  results: [{ title: A, href: a, snippet: 1, rank: 2 }, { title: B }, 3]';
const UNREADABLE = 'search_term: lost \noutput: [';
const results = [{ title: 'A', href: 'a', snippet: '', rank: 2 }];

it.each([
  [READABLE, { results, searchTerm: 'q', hasParseFallback: false }],
  ['search_term: s\nquery: q', { results: [], searchTerm: 's', hasParseFallback: false }],
  [' ', { results: [], hasParseFallback: false }],
  [UNREADABLE, { results: [], searchTerm: 'lost', hasParseFallback: true, rawYaml: UNREADABLE }],
  ['query: a\n---\nquery: b', { results: [], hasParseFallback: true, rawYaml: 'query: a\n---\nquery: b' }],
])('reads %j', (yaml, reading) => expect(parseWebsearchResultsFromYaml(yaml)).toEqual(reading));

it('falls back only when no body gave results', () => {
  expect(mergeWebsearchOutputs([UNREADABLE, READABLE])).toEqual({
    results,
    searchTerm: 'lost',
    hasParseFallback: false,
    rawYaml: UNREADABLE,
  });
  expect(mergeWebsearchOutputs([UNREADABLE, 'a: ['])).toMatchObject({ hasParseFallback: true, rawYaml: 'a: [' });
});
