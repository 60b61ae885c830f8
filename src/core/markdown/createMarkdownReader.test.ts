import fc from 'fast-check';
import { expect, test, vi } from 'vitest';
import { createMarkdownReader } from './createMarkdownReader';
import { parseMarkdown } from './parseMarkdown';

vi.mock('./parseMarkdown', { spy: true });

// Lines that continue, end or redefine the block before them.
const LINES = [
  ['', '', '', 'text', '#', '#tag', '# Title', '===', '---', '***bold***', '> quote', '    indented'],
  ['- item', '  - nested', '  more', '1. one', '2. two', '2', '```', '```js', '~~~'],
  ['a | b', '-|-', '-|-|x', '| 1 | 2 |', '[ref]', '[ref]: https://a.example', '"title"'],
].flat();

const texts = fc
  .tuple(fc.array(fc.constantFrom(...LINES), { maxLength: 14, size: 'max' }), fc.constantFrom('\n', '\n', '\r\n', '\r'))
  .map(([lines, lineEnd]) => lines.join(lineEnd));

test('every version of a growing text, and of another that replaces it, reads as if it were parsed whole', () => {
  fc.assert(
    fc.property(texts, texts, fc.nat(60), fc.boolean(), (first, ending, kept, isGrowing) => {
      const read = createMarkdownReader();
      for (let end = 0; end <= first.length; end++) {
        const text = first.slice(0, end);
        expect(read(text, isGrowing)).toEqual(parseMarkdown(text, { isGrowing }).blocks);
      }
      const second = first.slice(0, kept) + ending;
      expect(read(second)).toEqual(parseMarkdown(second).blocks);
    }),
    { numRuns: 150 },
  );
});

const LONG_BLOCKS = [
  { opening: '```js\n', parts: ['code', 'code', '', '  more'] },
  {
    opening: 'a | b\n-|-\n',
    parts: ['1 | 2', '| **a rather long bold cell** | [link](https://a.example/long) |', '3'],
  },
  { opening: '', parts: ['- item', '- item', '- item\n', '- item\n  - nested', ' - shifted', '-', '-   wide'] },
  { opening: '', parts: ['1. one', '1. one', '22. two\n    more', '3. three\n\n   more'] },
];

test('a long block reads as if it were parsed whole, in pieces of any size and whatever follows it', () => {
  const longTexts = fc
    .constantFrom(...LONG_BLOCKS)
    .chain(({ opening, parts }) =>
      fc
        .tuple(fc.array(fc.constantFrom(...parts), { minLength: 5, maxLength: 12 }), texts)
        .map(([lines, rest]) => `${opening}${lines.join('\n')}\n${rest}`),
    );
  fc.assert(
    fc.property(longTexts, fc.integer({ min: 1, max: 30 }), fc.boolean(), (text, piece, isGrowing) => {
      const read = createMarkdownReader();
      for (let end = 0; end <= text.length; end += piece) {
        const version = text.slice(0, end);
        expect(read(version, isGrowing)).toEqual(parseMarkdown(version, { isGrowing }).blocks);
      }
    }),
    { numRuns: 150 },
  );
});

test.each(LONG_BLOCKS)('only the ends of a long block of "$parts.0" are parsed again', ({ opening, parts }) => {
  const text = opening + `${parts[0]}\n`.repeat(200);
  const read = createMarkdownReader();
  vi.mocked(parseMarkdown).mockClear();
  for (let end = 0; end < text.length; end += 10) read(text.slice(0, end));
  expect(Math.max(...vi.mocked(parseMarkdown).mock.calls.map(([parsed]) => parsed.length))).toBeLessThan(70);
});

test('only the tail of a long answer is parsed again', () => {
  const answer = '## Part\n\nSome text.\n\n- a\n- b\n\n```\ncode\n```\n\n'.repeat(50);
  const read = createMarkdownReader();
  vi.mocked(parseMarkdown).mockClear();
  for (let end = 0; end < answer.length; end += 10) read(answer.slice(0, end));
  expect(Math.max(...vi.mocked(parseMarkdown).mock.calls.map(([text]) => text.length))).toBeLessThan(60);
});

test('finished blocks and the finished rows of a growing table stay the same objects', () => {
  const read = createMarkdownReader();
  const [intro, table] = read('Intro\n\na|b\n-|-\n1|2\n3|');
  const [laterIntro, laterTable] = read('Intro\n\na|b\n-|-\n1|2\n3|4');
  if (table?.kind !== 'table' || laterTable?.kind !== 'table') throw new Error('Not a table');
  expect(laterIntro).toBe(intro);
  expect(laterTable.columns).toBe(table.columns);
  expect(laterTable.rows[0]).toBe(table.rows[0]);
  expect(laterTable.rows[1]).toEqual([['3'], ['4']]);
});
