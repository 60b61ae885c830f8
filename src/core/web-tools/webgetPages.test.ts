import { expect, it } from 'vitest';
import { sanitizeWebgetFetchError } from './webgetPage';
import { getWebgetPageCount, parseWebgetPagesFromYaml, partitionWebgetPages } from './webgetPages';

const failed = { url: 'u', title: 'Unable to fetch page', isFetchError: true };
const MALFORMED = 'a: b: c\n';

it.each([
  ['a plain text', 'url: u\noutput: T', [{ url: 'u', text: 'T' }]],
  [
    'a repeated key, a date and an empty error',
    'url: x\nurl: u\noutput: { text: T, title: 2024-01-02, statusCode: 200, error: ~ }',
    [{ url: 'u', text: 'T', title: '2024-01-02', statusCode: 200, error: null }],
  ],
  [
    'a list of pages',
    'url: u\noutput:\n  pages: [{ text: T, statusCode: "x", lang: de }, { url: v }]',
    [
      { url: 'u', text: 'T', lang: 'de' },
      { url: 'v', text: '' },
    ],
  ],
  ['an error', 'url: u\noutput: { error: "error: No", pages: [] }', [{ ...failed, text: 'No' }]],
  ['a structured error', 'url: u\noutput: { error: { a: 1 } }', [{ ...failed, text: '{\n  "a": 1\n}' }]],
  ['a stray "get" line', 'tool_name: WebGet\nget\nurl: u\noutput: { text: T }', [{ url: 'u', text: 'T' }]],
  [
    'lines of malformed YAML',
    `${MALFORMED}url: u\n  title: 'H'\n  status_code: 404\n  text: "a\\nb"`,
    [{ url: 'u', text: 'a\nb', title: 'H', statusCode: 404 }],
  ],
  ['a block in malformed YAML', `${MALFORMED}url: u\noutput: |\n  a\n   b\nnext: c`, [{ url: 'u', text: 'a\nb' }]],
  ['an error in malformed YAML', `${MALFORMED}url: u\noutput:\n  error: No`, [{ ...failed, text: 'No' }]],
  ['the first readable part', `${MALFORMED}---\nurl: u\noutput: T\n---\nurl: v\noutput: T`, [{ url: 'u', text: 'T' }]],
  ['nothing without an address', 'output: T', []],
])('reads %s', (_name, yaml, pages) => expect(parseWebgetPagesFromYaml(yaml)).toMatchObject(pages));

it('cleans fetch errors', () => {
  const errors = [' "error: No" ', 'Response mime must be *yaml got text/html Content error: Gone ', 'A Content b'];
  expect(errors.map(sanitizeWebgetFetchError)).toEqual(['No', 'Gone', 'A Content b']);
});

it('tells failed pages apart', () => {
  const body = (status: number) => `url: u\noutput: { text: T, statusCode: ${status} }\n`;
  const pages = parseWebgetPagesFromYaml(`${body(400)}---\n${body(399)}`);
  const { successPages, errorPages } = partitionWebgetPages(pages);
  expect([successPages, errorPages]).toMatchObject([[{ statusCode: 399 }], [{ statusCode: 400 }]]);
});

it('counts a fetch with an output but no readable page as one', () => {
  const bodies = ['url: u\noutput:\n  pages: [{}, {}]', 'url: u\noutput:\n  size: 1', 'url: u'];
  expect(bodies.map(getWebgetPageCount)).toEqual([2, 1, 0]);
});
