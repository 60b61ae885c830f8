import { expect, it } from 'vitest';

import { readPieces } from './pieces';
import { showPieces } from './showPieces';

const show = (text: string) => showPieces(readPieces(text)).text;

it.each([
  ['```js\na\n```Then this.', '```js\na\n```\nThen this.'],
  [`\`\`\`\na\n   \`\`\`${'x'.repeat(25)}`, `\`\`\`\na\n   \`\`\`\n${'x'.repeat(25)}`],
  ['```\na\n``` ```\nb\n```C', '```\na\n```\n ```\nb\n```\nC'],
])('puts prose on its own line behind the code of %j', (text, repaired) => {
  expect(show(text)).toBe(repaired);
});

it.each(['```md\n```python\na\n```', '````\n```Inner one\n````', '```\n    ```Deep one', 'a ```b\n```Opens'])(
  'leaves %j alone',
  (text) => expect(show(text)).toBe(text),
);
