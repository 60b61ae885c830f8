import { expect, test } from 'vitest';
import { parseMarkdown } from './parseMarkdown';
import { directionOfBlocks } from './textDirection';

test.each([
  ['1. **Tea**', 'ltr'],
  ['- 1. \u{1f375} `42`: תה', 'rtl'],
  ['- تذكرة to Bonn', 'rtl'],
  ['- 42\n- React: ספרייה\n- תה', 'rtl'],
  ['React: ספרייה', undefined],
  ['| 1 | 2 |\n|---|---|\n| | תה |', 'rtl'],
  ['> ```\n> tea\n> ```\n>\n> תה', 'rtl'],
  ['42', undefined],
])('%j is laid out %s', (text, direction) => {
  expect(directionOfBlocks(parseMarkdown(text).blocks)).toBe(direction);
});
