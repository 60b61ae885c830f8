import { describe, expect, it } from 'vitest';

import { toolBlock } from '@/core/assistant-text/answers.fixtures';
import { extractToolBlocksRobust, isToolBlockComplete } from './toolBlocks';

const block = toolBlock('tool_name: sql');
const bodiesOf = (text: string) => extractToolBlocksRobust(text).map((found) => found.yamlContent);

describe('tool block grammar', () => {
  it.each([
    ['an opener in mid-line', 'See```tool\na\n```', ['a\n']],
    ['no opener with CR LF, a space or "tools"', '```tool\r\na\n```\n```tool \na\n```\n```tools\na\n```', []],
    ['an empty body', '```tool\n```\nText', ['']],
    ['backticks that are body text', '```tool\na ```\n```js\nb\r```\n```\n', ['a ```\n```js\nb\r```\n']],
    ['a closing fence glued to the next opener', '```tool\na\n``````tool\nb\n```', ['a\n', 'b\n']],
  ])('%s', (_name, text, bodies) => expect(bodiesOf(text)).toEqual(bodies));

  it.each([
    ['indented lines', 'output:\n  a\n\tb\n', false],
    ['a fenced block behind a blank line', ' \nOutput: \n```json\n{}\n```\n', true],
    ['one plain line', 'output:\n42\n', false],
    ['nothing without a header of its own', '', true],
  ])('takes as leaked output %s', (_name, leaked, isComplete) => {
    const [found] = extractToolBlocksRobust(`${block}${leaked}output: stays`);
    expect(found?.fullMatch).toBe(block + leaked);
    expect(isToolBlockComplete(block + leaked)).toBe(isComplete);
  });
});
