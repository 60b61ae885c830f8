import { expect, it } from 'vitest';
import { toolBlock } from './answers.fixtures';
import { readPieces } from './pieces';
import { showPieces } from './showPieces';
import { isInternalOnlyToolName } from './toolNames';
import { finishedTools, readToolOutput } from './toolOutputs';

const outputsOf = (text: string) => finishedTools(readPieces(text)).flatMap((piece) => readToolOutput(piece) ?? []);
const block = toolBlock('tool_name: sql');

it.each([
  ['a```b', [], 'a```b'],
  ['```tool\ntool_name: a\n```Next', ['tool_name: a\n'], 'Next'],
  ['```tool\ntool_name: a```Next\n```tool\ntool_name: b```', ['tool_name: a', 'tool_name: b'], 'Next'],
  ['```tool\ntool_name: a\n```tool\ntool_name: b\n```\nNext', ['tool_name: a\n', 'tool_name: b\n'], 'Next'],
  ['  ```tool\n  tool_name: a\n  ```\n  Next', ['  tool_name: a\n  '], 'Next'],
  ['```tool\ntool_name: a\r```x```', [], ''],
  [`A $&\n\n${block}\n\nB `, ['tool_name: sql\n'], 'A $&\n\nB'],
])('takes the tools out of %j', (text, bodies, shown) => {
  expect(outputsOf(text).map(({ yamlContent }) => yamlContent)).toEqual(bodies);
  expect(showPieces(readPieces(text)).text).toBe(shown);
});

it.each([
  ['blocks before fences', `\`\`\`yml\ntool_name: a\n\`\`\`\n${block}`, ['sql', 'a']],
  ['a fence that repeats a block once', `${block}\`\`\`yaml\ntool_name: sql\n\`\`\``, ['sql']],
  ['the first document with a name', toolBlock('- a\n---\nb: 1\n---\ntool_name: c'), ['c']],
  ['a name in malformed YAML', toolBlock('tool_name: my-tool\na: ['), ['my-tool']],
  ['no name in a malformed fence', '```yaml\ntool_name: a\nb: [\n```', []],
  ['no nested name', toolBlock('a:\n  tool_name: b'), []],
  ['a fence that needs the line repairs', '```tools\ntool_name: a\nb:\n-c\nd:data:x\n```', ['a']],
])('finds %s', (_name, text, names) => {
  expect(outputsOf(text).map((output) => output.toolName)).toEqual(names);
});

it('hides all tools but the internal-only ones', () => {
  const saved = toolBlock('tool_name: fan_out');
  expect(showPieces(readPieces(saved + block)).text).toBe(saved.trim());
  expect(['Generate_Image ', 'generate_3d', undefined].map(isInternalOnlyToolName)).toEqual([true, false, false]);
});
