import { describe, expect, it } from 'vitest';

import { toolBlock } from './answers.fixtures';
import {
  cleanContentOfToolOutput,
  detectIncompleteToolBlock,
  extractToolBlocksRobust,
  isToolBlockComplete,
  normalizeToolFenceNewlines,
} from './toolBlocks';
import { isInternalOnlyToolName, normalizeSummaryToolName } from './toolNames';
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
    ['```tool\na```Next ```tool\nb```', '```tool\na\n```\nNext ```tool\nb\n```'],
    ['```tool\na\r```x```', '```tool\na\r```\nx\n```'],
  ])('repairs the fences of %j', (text, repaired) => expect(normalizeToolFenceNewlines(text)).toBe(repaired));

  it('removes a block by its text, else by its YAML', () => {
    expect(cleanContentOfToolOutput(`A $&\n\n${block}\n\nB `, block)).toBe('A $&\n\nB');
    expect(cleanContentOfToolOutput('```tool\ntool_name: sql```Done', '```tool\ntool_name: sql```')).toBe('Done');
    expect(cleanContentOfToolOutput(` ${block}`, toolBlock('other'))).toBe(block.trim());
  });
});

describe('tool outputs', () => {
  it.each([
    ['blocks before fences', `\`\`\`yml\ntool_name: a\n\`\`\`\n${block}`, ['sql', 'a']],
    ['a fence that repeats a block once', `${block}\`\`\`yaml\ntool_name: sql\n\`\`\``, ['sql']],
    ['the first document with a name', toolBlock('- a\n---\nb: 1\n---\ntool_name: c'), ['c']],
    ['a name in malformed YAML', toolBlock('tool_name: my-tool\na: ['), ['my-tool']],
    ['no name in a malformed fence', '```yaml\ntool_name: a\nb: [\n```', []],
    ['no nested name', toolBlock('a:\n  tool_name: b'), []],
    ['a fence that needs the line repairs', '```tools\ntool_name: a\nb:\n-c\nd:data:x\n```', ['a']],
  ])('finds %s', (_name, text, names) => {
    expect(extractAllToolOutputs(text).map((output) => output.toolName)).toEqual(names);
  });

  it('keeps internal-only tools out of the renderable outputs', () => {
    expect(extractRenderableToolOutputs(toolBlock('tool_name: fan_out') + block)).toHaveLength(1);
    expect(['Generate_Image ', 'generate_3d', undefined].map(isInternalOnlyToolName)).toEqual([true, false, false]);
  });

  it('sums names up by family', () => {
    const names = ['', 'WebSearch_Email', 'simple_websearch', 'MyWebGet', 'Web_Search'];
    expect(names.map(normalizeSummaryToolName)).toEqual(['tool', 'email', 'websearch', 'webget', 'web_search']);
  });
});
