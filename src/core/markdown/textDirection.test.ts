import { expect, test } from 'vitest';
import { parseMarkdown } from './parseMarkdown';
import { directionOfBlocks, directionOfQuestion, withoutBegunName } from './textDirection';

test.each([
  ['1. **Tea**', 'ltr', 'ltr'],
  ['- 1. \u{1f375} `42`: תה', 'rtl', 'rtl'],
  ['- تذكرة to Bonn', 'rtl', 'rtl'],
  ['- 42\n- React: ספרייה\n- תה', 'rtl', 'rtl'],
  ['- Tea\n- תה', 'ltr', 'rtl'],
  ['React: ספרייה', undefined, 'rtl'],
  ['| 1 | 2 |\n|---|---|\n| | תה |', 'rtl', 'rtl'],
  ['| Tea | תה |\n|---|---|\n| תה | Tea |', 'ltr', 'rtl'],
  ['| Tea | Milk |\n|---|---|\n| תה | חלב |', 'ltr', 'ltr'],
  ['> ```\n> tea\n> ```\n>\n> תה', 'rtl', 'rtl'],
  ['4 × 2', undefined, undefined],
])('%j is laid out %s, and in an answer from right to left %s', (text, inLtr, inRtl) => {
  const { blocks } = parseMarkdown(text);
  expect([directionOfBlocks(blocks, 'ltr'), directionOfBlocks(blocks, 'rtl')]).toEqual([inLtr, inRtl]);
});

test.each([
  ['Docker - איך מתקינים?', 'rtl'],
  ['https://example.org/tea תה טוב?', 'rtl'],
  ['איך מתקנים?\nError: no tea is left', 'rtl'],
  ['What does שלום mean?', undefined],
  ['Что значит שלום?', undefined],
  ['Translate:\nתה עם חלב', undefined],
  ['Translate to English: תה עם חלב וסוכר', undefined],
])('the answer to %j runs %s', (question, direction) => {
  expect(directionOfQuestion(question)).toBe(direction);
});

test.each([
  ['תה\n\n- **React** –', 'תה'],
  ['תה\n\n- **React** – ס', 'תה\n\n- **React** – ס'],
  ['תה\n\n12 / 4 = 3, 15 / 5 = 3, 18', 'תה\n\n12 / 4 = 3, 15 / 5 = 3, 18'],
  ['תה\n```js\nconst a = 1; return a;\n```\nReact', 'תה\n```js\nconst a = 1; return a;\n```'],
  ['Let me see.\n```', ''],
])('of the growing text %j shows %j', (text, shown) => {
  expect(withoutBegunName(text)).toBe(shown);
});
