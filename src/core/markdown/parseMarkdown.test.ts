import { expect, test } from 'vitest';
import { parseMarkdown } from './parseMarkdown';
import type { TableBlock } from './types';

const blocksOf = (text: string) => parseMarkdown(text).blocks;
const link = (href: string, label = href) => ({ kind: 'link', href, children: [label] });

function tableOf(...rows: string[][]): TableBlock {
  const [header = [], ...body] = rows;
  const [table] = blocksOf([header, header.map(() => '-'), ...body].map((row) => `|${row.join('|')}|`).join('\n'));
  if (table?.kind !== 'table') throw new Error('Not a table');
  return table;
}

const widthOf = ({ columns }: TableBlock) => columns.reduce((sum, column) => sum + column.minWidth, 0);

test.each([
  ['[a](https://a.example/x)', [link('https://a.example/x', 'a')]],
  ['[a](HTTP://a.example)', [link('HTTP://a.example', 'a')]],
  ['[a](mailto:a@a.example) [b](tel:+4930123)', [link('mailto:a@a.example', 'a'), ' ', link('tel:+4930123', 'b')]],
  ['[https://a.example](https://b.example)', [link('https://b.example')]],
  ['[www.a.example](https://a.example@b.example)', [link('https://a.example@b.example')]],
  ['[www.ä.example…](https://b.ä.example/x)', [link('https://b.xn--4ca.example/x', 'www.ä.example…')]],
  ['See https://a.example, not setup.py', ['See ', link('https://a.example'), ', not setup.py']],
  ['[a](javascript:alert(1))', ['a']],
  ['[a](java&#115;cript:alert(1))', ['a']],
  ['[a](brimora://settings) [b](/settings) [c](file:///etc) [d](//a.example)', ['a', ' ', 'b', ' ', 'c', ' ', 'd']],
  ['![chart](https://a.example/c.png)', [link('https://a.example/c.png', 'chart')]],
  ['![](https://a.example/c.png)', [link('https://a.example/c.png')]],
  ['[![badge](https://a.example/b.png)](https://a.example)', [link('https://a.example', 'badge')]],
  ['<img src=x onerror=alert(1)> &amp; \\*', ['<img src=x onerror=alert(1)> & *']],
  ['one\ntwo', ['one', '\n', 'two']],
  ['是**“重点”**内容', ['是', { kind: 'strong', children: ['“重点”'] }, '内容']],
  ['**a `b`**', [{ kind: 'strong', children: ['a ', { kind: 'code', text: 'b' }] }]],
])('the text %j', (text, children) => {
  expect(blocksOf(text)).toEqual([{ kind: 'paragraph', isTight: false, children }]);
});

test.each([
  ['```js\na\n```', 'a'],
  ['```\na\n\n```', 'a\n'],
  ['    a\n', 'a'],
  ['```\nstill *growing*', 'still *growing*'],
])('the code block %j', (text, code) => {
  expect(blocksOf(text)).toEqual([{ kind: 'code', text: code }]);
});

test('lists keep their first number and their nesting', () => {
  expect(blocksOf('0. a\n   - b\n1. c')).toMatchObject([
    { start: 0, items: [[{ children: ['a'], isTight: true }, { start: null }], [{ children: ['c'] }]] },
  ]);
});

test('two columns fit a phone however long their texts are, five do not, and a long word is not broken', () => {
  const sentence = 'many short words '.repeat(20);
  expect(widthOf(tableOf(['a', 'b'], [sentence, sentence]))).toBeLessThan(340);
  expect(widthOf(tableOf(['a', 'b', 'c', 'd', 'e']))).toBe(5 * 96);
  expect(widthOf(tableOf(['Datenschutzbeauftragte']))).toBeGreaterThan(180);
});

test('table cells keep their alignment and their line breaks', () => {
  expect(blocksOf('a|b|c\n:-|:-:|-:\nx<br>y|**x<br>y**')).toMatchObject([
    {
      columns: [{ align: 'left' }, { align: 'center' }, { align: 'right' }],
      rows: [[['x\ny'], [{ kind: 'strong', children: ['x\ny'] }], []]],
    },
  ]);
});

test.each([
  ['emphasis', `${'*'.repeat(20_000)}deep${'*'.repeat(20_000)}`],
  ['quotes', `${'>'.repeat(60)} deep`],
])('%s nested without end keep their text in a tree that can be drawn', (_, text) => {
  expect(JSON.stringify(blocksOf(text))).toContain('deep');
});
