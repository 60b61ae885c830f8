import { expect, it } from 'vitest';
import { toolBlock } from './answers.fixtures';
import { readPieces } from './pieces';
import { showPieces } from './showPieces';

const show = (text: string, isGrowing = false) => showPieces(readPieces(text, isGrowing), isGrowing).text;

it.each([
  ['```js\na\n```Then this.', '```js\na\n```\nThen this.'],
  [`\`\`\`\na\n   \`\`\`${'x'.repeat(25)}`, `\`\`\`\na\n   \`\`\`\n${'x'.repeat(25)}`],
  ['```\na\n``` ```\nb\n```C', '```\na\n```\n ```\nb\n```\nC'],
])('puts prose on its own line behind the code of %j', (text, repaired) => {
  expect(show(text)).toBe(repaired);
});

it.each([
  '```md\n```python\na\n```',
  '```md\n``` python \na\n```',
  '````\n```Inner one\n````',
  '````md\n```tool\ntool_name: sql\n```\n````',
  '```\n    ```Deep one',
  'a ```b\n```Opens',
  '```js\na\n```  \nThen this.',
  '> ```html\n> <think>\n> ```\nThen this.',
  'A `` ` <think> `` begins it.',
  'A `"}</internal_tool>` ends it.',
  '```js\na()```\nWrite `<think>` first.',
])('leaves %j alone, also while it grows', (text) => {
  expect([show(text), show(text, true)]).toEqual([text, text]);
});

it.each(['output: |-\n  Page```\n---\nnext: Page', 'output:\n- Page```\n- Page', 'output: Page```\nnext: Page'])(
  'shows nothing of %j, which looks as if its tool ended early',
  (page) => {
    const answer = `A\n${toolBlock(`tool_name: webget\n${page}`)}`;
    for (let length = 'A\n```tool\n'.length; length <= answer.length; length += 1) {
      expect(show(answer.slice(0, length), true)).toBe('A');
    }
    expect(show(answer)).toBe('A');
  },
);
