import fc from 'fast-check';
import { expect, it } from 'vitest';
import { stripMarkdownForPlainCopy } from './stripMarkdownForPlainCopy';

it.each([
  ['## A\n  # B\n> - ### C\n1. # D', 'A\n  B\nC\nD'],
  ['**a** *b* ***c*** **d *e* f**', 'a b c d e f'],
  ['**`npm test`** and `**a** [b](c)`', 'npm test and **a** [b](c)'],
  ['\\$5 \\* *n*, 5\\*3\\*x, `\\*` and \\(x\\)', '$5 * n, 5*3*x, \\* and \\(x\\)'],
  ['**C:\\a\\**, **\\_b\\_** and **c\\***', 'C:\\a\\, _b_ and c*'],
  ['![alt](u) [text](v) [![badge](w)](x)', '[alt] text (v) [badge] (x)'],
  ['> quote\n>\n- a\n* *b*\n+ c\n12. d', 'quote\n\na\nb\nc\nd'],
  ['A\n```yaml\n# note\n- a\n> b\n```\nB', 'A\n# note\n- a\n> b\nB'],
  ['- A\n  ```c++\n  *a* b\n  ```\n- B', 'A\n  *a* b\nB'],
  ['````md\n```js\n# a\n```\n````', '```js\n# a\n```'],
  ['```py\nsplit("```")\n```\n*B*', 'split("```")\nB'],
  ['```tool\n# a\n```\nB', '# a\nB'],
  ['*Run:*```sh \n# a\n- b```\n*B*```sh\n# c\n```\n*D*', 'Run:\n# a\n- b\nB\n# c\nD'],
  ['*A:*```sh\n# a\n```\n*B:*```sh\n# b\n```\n*C*', 'A:\n# a\nB:\n# b\nC'],
  ['```md\n```sh\n# a\n```\n## B\n```', '```sh\n# a\nB\n'],
  ['```*a*``` *b*', '```*a*``` b'],
  ['```sh\n# a```\n*B*', '# a\nB'],
  ['```js\n/**\n * ```js\n * a', '/**\n * ```js\n * a'],
  ['```rust\n/// Say ```\n/// ```\n```\n*B*', '/// Say ```\n/// ```\nB'],
  ['Use <internal_tool>:\n```sh\n# a\n- b\n```\n*B*', 'Use <internal_tool>:\n# a\n- b\nB'],
  ['Stopped:\n```sh\n# a\n- b', 'Stopped:\n# a\n- b'],
])('turns %j into plain text', (markdown, plain) => expect(stripMarkdownForPlainCopy(markdown)).toBe(plain));

it.each(['C# and F# work', '2 * 3 * 4', '2 ** 3 ** 4', '####### seven', '#tag', '*a\nb*', '[a](b', '\uE0000\uE000 $&'])(
  'leaves %j as it is',
  (text) => expect(stripMarkdownForPlainCopy(text)).toBe(text),
);

it('gives any code back character for character', () => {
  const code = fc.string({ unit: fc.constantFrom('# ', '*', 'a', '- ', '\n', '`b', '[c](d)', '$&', '\uE000', '0') });
  fc.assert(
    fc.property(code, (body) => {
      expect(stripMarkdownForPlainCopy(`**A**\n\`\`\`js\n${body}\n\`\`\`\n*B*`)).toBe(`A\n${body}\nB`);
    }),
  );
});
