import { describe, expect, it } from 'vitest';
import { toolBlock } from '@/core/assistant-text/answers.fixtures';
import {
  cleanContentOfToolOutput,
  detectIncompleteToolBlock,
  extractToolBlocksRobust,
  isToolBlockComplete,
  normalizeToolFenceNewlines,
} from './toolBlocks';
import { extractAllToolOutputs, extractRenderableToolOutputs } from './toolOutputs';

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

  it('reports a third block that still streams', () => {
    const text = `${block}${block}\`\`\`tool\nid: 1\ntool_name: web-get\nur`;
    expect(extractToolBlocksRobust(text).map(({ end }) => end)).toEqual([block.length, block.length * 2, text.length]);
    expect(detectIncompleteToolBlock(text)).toEqual({
      isIncomplete: true,
      toolName: 'web-get',
      startIndex: block.length * 2,
      contentBefore: block + block,
    });
    expect(detectIncompleteToolBlock(block)).toMatchObject({ isIncomplete: false, startIndex: -1, toolName: null });
  });

  it.each([
    ['a```b', 'a```b'],
    ['```tool\na\n```Next', '```tool\na\n```\nNext'],
    ['```tool\na: 1```Next\n```tool\nb: 2```', '```tool\na: 1\n```\nNext\n```tool\nb: 2\n```'],
  ])('repairs the fences of %j', (text, repaired) => expect(normalizeToolFenceNewlines(text)).toBe(repaired));

  it('removes a block by its text, else by its YAML', () => {
    expect(cleanContentOfToolOutput(`A $&\n\n${block}\n\nB `, block)).toBe('A $&\n\nB');
    expect(cleanContentOfToolOutput('```tool\ntool_name: sql```Done', '```tool\ntool_name: sql```')).toBe('Done');
    expect(cleanContentOfToolOutput(` ${block}`, toolBlock('other'))).toBe(block.trim());
  });
});

it('gives the text of each tool output, of one that was broken off too', () => {
  const yaml = '```yaml\ntool_name: a\n```\n';
  const text = `${yaml}${block}output:\n  1\nB\n\`\`\`tool\ntool_name: fan_out\nid`;
  expect(extractAllToolOutputs(text)).toEqual([
    { toolName: 'sql', yamlContent: 'tool_name: sql\n', fullMatch: `${block}output:\n  1\n` },
    { toolName: 'a', yamlContent: 'tool_name: a\n', fullMatch: yaml },
    { toolName: 'fan_out', yamlContent: 'tool_name: fan_out\nid', fullMatch: '```tool\ntool_name: fan_out\nid' },
  ]);
  expect(extractRenderableToolOutputs(text).map(({ toolName }) => toolName)).toEqual(['sql', 'a']);
});
