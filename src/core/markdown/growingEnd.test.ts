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
  'one **',
  'one *',
  '2 * 3',
  '5*3 and 2**4',
  'snake_case and _',
  'It`s ` one',
  '[1] [one',
  '[one]',
  'a < b',
  '|x| is',
  '**one\n\ntwo',
])('%j may be plain text', (text) => {
  expect(growing(text)).toEqual(parseMarkdown(text).blocks);
});

const table = (header: string[], ...rows: string[][]) => ({
  kind: 'table',
  header: header.map((cell) => [cell]),
  rows: rows.map((row) => row.map((cell) => (cell ? [cell] : []))),
});
const list = (...texts: string[]) => ({ items: texts.map((text) => [{ children: [text] }]) });
const BLANK = '\u00a0';

test.each([
  ['| City', [table(['City'])]],
  ['Trains\n| City | Trains a d', [{ kind: 'paragraph' }, table(['City', 'Trains a d'])]],
  ['| City | Trains |\n|--', [table(['City', 'Trains'])]],
  ['|City|Trains|\n|:-:|', [table(['City', 'Trains'])]],
  ['| City | Trains |\n|---|---|\n| Bonn', [table(['City', 'Trains'], ['Bonn', ''])]],
  ['One\n-', [{ kind: 'paragraph', children: ['One'] }, list(BLANK)]],
  ['- one\n  -', [{ items: [[{ children: ['one'] }, list(BLANK)]] }]],
  ['1. one\n2', [list('one', BLANK)]],
  ['One\n--', [{ kind: 'paragraph', children: ['One', '\n', `--${BLANK}`] }]],
  ['*', [{ kind: 'paragraph', children: [`*${BLANK}`] }]],
  ['```js\none\n``', [{ kind: 'code', text: 'one' }]],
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
  return block.kind === 'rule' ? '' : inlineText(block.children);
}

const wordsOf = (blocks: MarkdownBlock[]) =>
  blocks
    .map(textOf)
    .join('')
    .replace(/[^\p{L}\p{N}]/gu, '');

const ANSWER = `## Trains in **Bonn**

There are *two* kinds, see [the **time** table](https://a.example/a_(b) "Times") and \`bonn --all\`:
- **fast** ones (2 * 3 a day)
- slow ones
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
const a = b ** c;
\`\`\`

Done.`;

test('while an answer grows, each word stays once it has appeared, and the blocks before the last are final', () => {
  const read = createMarkdownReader();
  const all = wordsOf(parseMarkdown(ANSWER).blocks);
  for (let end = 1; end <= ANSWER.length; end++) {
    const text = ANSWER.slice(0, end);
    const words = wordsOf(read(text, true));
    expect(words, text).toBe(all.slice(0, words.length));
  }
});

test('no sign is lost or added, however the marks are mixed', () => {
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
      // Three at the end of a finished text are a rule.
      fc.pre(!text.endsWith('***'));
      const [shown, plain] = [growing(text), parseMarkdown(text).blocks];
      expect(wordsOf(shown)).toBe(wordsOf(plain));
      expect(shown.slice(0, plain.length - 1)).toEqual(plain.slice(0, -1));
    }),
    { numRuns: 3000 },
  );
});
