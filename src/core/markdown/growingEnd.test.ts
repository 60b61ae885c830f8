import fc from 'fast-check';
import { expect, test } from 'vitest';
import { createMarkdownReader } from './createMarkdownReader';
import { inlineText } from './inlineNodes';
import { parseMarkdown } from './parseMarkdown';
import type { InlineNode, MarkdownBlock } from './types';

const link = (...children: InlineNode[]): InlineNode => ({ kind: 'link', children });
const strong = (...children: InlineNode[]): InlineNode => ({ kind: 'strong', children });
const em = (...children: InlineNode[]): InlineNode => ({ kind: 'em', children });
const code = (text: string): InlineNode => ({ kind: 'code', text });

const growing = (text: string) => parseMarkdown(text, { isGrowing: true }).blocks;

test.each([
  ['one **two', ['one ', strong('two')]],
  ['one **two*', ['one ', strong('two')]],
  ['**one *two', [strong('one ', em('two'))]],
  ['***one', [em(strong('one'))]],
  ['~~one', [{ kind: 'strike', children: ['one'] }]],
  ['*one ~~two* three', [em('one ~~two'), ' three']],
  ['`one *two', [code('one *two')]],
  ['**``one`', [strong(code('one'))]],
  ['[**one**](', [link(strong('one'))]],
  ['a [one](https://a.example/x_(y', ['a ', link('one')]],
  ['[one](https://a.example "A ti', [link('one')]],
  ['[one](/settings', ['one']],
  ['![one](ht', [link('one')]],
  ['<https://a.exa', [link('https://a.exa')]],
])('the open mark in %j looks closed', (text, children) => {
  expect(growing(text)).toEqual([{ kind: 'paragraph', isTight: false, children }]);
});

test.each([
  '42',
  '2 * 3',
  '5*3 and 2**4',
  'snake_case and a',
  'It`s ` one',
  '[1] one',
  '[Ada]: I do',
  '[Ada]: "I do',
  'a < b',
  '|x| is',
  '**one\n\ntwo',
])('%j may be plain text', (text) => {
  expect(growing(text)).toEqual(parseMarkdown(text).blocks);
});

test.each([
  ['one **', 'one'],
  ['one \\', 'one'],
  ['one <br', 'one'],
  ['one [two]', 'one&#32;'],
  [`one [${'two '.repeat(10)}`, `one ${'two '.repeat(10)}`],
  [`one [${'two '.repeat(21)}`, `one [${'two '.repeat(21)}`],
  ['One\n-', 'One'],
  ['One\n* **', 'One'],
  ['One\n\n--', 'One'],
  ['One\n\n```to', 'One'],
  ['One [1]\n\n[1]: https://a.exa', 'One [1]'],
  ['1. one\n   - two\n2', '1. one\n   - two'],
  ['1. one\n2. **', '1. one'],
  ['```js\none\n``', '```js\none'],
])('the signs at the end of %j show only with what they begin', (text, shown) => {
  expect(growing(text)).toEqual(parseMarkdown(shown).blocks);
});

const table = (header: string[], ...rows: string[][]) => ({
  kind: 'table',
  header: header.map((cell) => [cell]),
  rows: rows.map((row) => row.map((cell) => (cell ? [cell] : []))),
});

test.each([
  ['| City', [table(['City'])]],
  ['Trains\n| City | Trains a d', [{ kind: 'paragraph' }, table(['City', 'Trains a d'])]],
  ['| City | Trains |\n|--', [table(['City', 'Trains'])]],
  ['|City|Trains|\n|:-:|', [table(['City', 'Trains'])]],
  ['| City | Trains |\n|---|---|\n| Bonn', [table(['City', 'Trains'], ['Bonn', ''])]],
  ['| | City |', [{ kind: 'table', header: [[], ['City']] }]],
  ['*', [{ kind: 'paragraph', children: ['\u00a0'] }]],
])('the block that begins in %j already looks like one', (text, blocks) => {
  expect(growing(text)).toMatchObject(blocks);
});

function textOf(block: MarkdownBlock): string {
  if (block.kind === 'code') return block.text;
  if (block.kind === 'quote') return block.children.map(textOf).join('');
  if (block.kind === 'table') return [block.header, ...block.rows].flat().map(inlineText).join('');
  if (block.kind === 'list') {
    return block.items
      .map((item, index) => `${block.start === null ? '' : block.start + index}${item.map(textOf).join('')}`)
      .join('');
  }
  return block.kind === 'rule' ? '―' : inlineText(block.children);
}

const signsOf = (blocks: MarkdownBlock[]) => blocks.map(textOf).join('').replace(/\s/g, '');
const wordsOf = (blocks: MarkdownBlock[]) => signsOf(blocks).replace(/[^\p{L}\p{N}]/gu, '');

const ANSWER = `## Trains in **Bonn**

There are *two* kinds [1], see [the **time** table](https://a.example/a_(b) "Times") and \`<b>\`:
* **Fast:** 2 * 3 a day
* slow ones
  - with _bikes_
  - or \`\`a\`b\`\` without

| City | Trains a day |
|:-----|---:|
| **Bonn** | 4 |
| [Köln](https://b.example) | ~~5~~ 6 |

1. Go.
2. Wait for **it**.

> ***Mind*** the gap.

\`\`\`ts
type A = {
  [b: string]: C;
};
\`\`\`

---

**重要：**请`;

test('while an answer grows, each sign stays once it has appeared', () => {
  const read = createMarkdownReader();
  const all = signsOf(parseMarkdown(ANSWER).blocks);
  for (let end = 1; end <= ANSWER.length; end++) {
    const text = ANSWER.slice(0, end);
    const signs = signsOf(read(text, true));
    expect(signs, text).toBe(all.slice(0, signs.length));
  }
});

test('no word is changed or added, however the marks are mixed', () => {
  const marks = fc.constantFrom(
    'a',
    'b ',
    'c.',
    ' ',
    '*',
    '**',
    '_',
    '~~',
    '`',
    '``',
    '[',
    ']',
    '|',
    '\\',
    '\n',
    '\n- ',
    '\n> ',
  );
  fc.assert(
    fc.property(fc.array(marks, { maxLength: 16, size: 'max' }), (parts) => {
      const text = parts.join('').trimEnd();
      const [shown, plain] = [growing(text), parseMarkdown(text).blocks];
      expect(wordsOf(plain).startsWith(wordsOf(shown))).toBe(true);
      // Without its second line, a table may still turn out to be a paragraph.
      fc.pre(shown.at(-1)?.kind !== 'table');
      const settled = Math.min(shown.length, plain.length) - 1;
      expect(shown.slice(0, settled)).toEqual(plain.slice(0, settled));
    }),
    { numRuns: 3000 },
  );
});
