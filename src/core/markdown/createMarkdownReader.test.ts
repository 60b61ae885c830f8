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
    fc.property(texts, texts, fc.nat(60), (first, ending, kept) => {
      const read = createMarkdownReader();
      for (let end = 0; end <= first.length; end++) {
        expect(read(first.slice(0, end))).toEqual(parseMarkdown(first.slice(0, end)).blocks);
      }
      const second = first.slice(0, kept) + ending;
      expect(read(second)).toEqual(parseMarkdown(second).blocks);
    }),
    { numRuns: 150 },
  );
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
