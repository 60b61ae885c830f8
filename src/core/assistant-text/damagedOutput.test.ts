// Damaged model output and how it must read. This file only grows: add a case for each new kind of damage.
import { describe, expect, it } from 'vitest';
import { searchBody, toolBlock } from './answers.fixtures';
import { createPieceReader, readPieces } from './pieces';
import { showPieces } from './showPieces';

const search = toolBlock(searchBody(1));
const memory = toolBlock('tool_name: create_memory\noutput: ok');
const CODE = '````md\n```js\na\n```\n````';

const CASES: [name: string, raw: string, finished: string, whileStreaming?: string][] = [
  ['prose glued to a closing tool fence', `${search.trimEnd()}It is sunny.`, 'It is sunny.'],
  ['prose, fence and prose on one line', 'A\n```tool\ntool_name: sql```It is 4.', 'A\nIt is 4.', 'A'],
  ['a code block behind a glued fence', `\`\`\`tool\ntool_name: sql\`\`\`\n${CODE}`, CODE],
  ['a fence glued to the end of a YAML document', '```tool\ntool_name: sql\noutput: |+\n  a\n\n...```\n- B', '- B'],
  ['a fence glued to a value with quotes', '```tool\ntool_name: sql\nq: "\\"a\\""```\nB', 'B'],
  ['a fence glued to a value with apostrophes', "```tool\ntool_name: sql\nq: 'it''s'```\nB", 'B'],
  ['a page that breaks off behind its own fences', 'A\n```tool\ntool_name: webget\noutput:\n  a: "```b``` c', 'A'],
  ['an input behind a fence', '```tool\ntool_name: sql\na: |-\n  ```\nPath: b\noutput: 1\n```\nB', 'B'],
  ['a page behind an indented opener', 'A\n  ```tool\ntool_name: webget\noutput: |-\n  ```\n  b\n```\nB', 'A\n  B'],
  ['a page that ends its document', '```tool\ntool_name: webget\noutput: |+\n  a```\n\n...\n```\nB', 'B'],
  ['an answer of one word glued to its tool', '```tool\ntool_name: sql\n```positive', 'positive', ''],
  ['HTML at the margin of a page', '```tool\ntool_name: webget\noutput: |-\n<p>A</p>\n```\nB', 'B'],
  ['a fence glued to a list', '```tool\ntool_name: sql\noutput:\n- 1```\nB', 'B'],
  ['a list behind a fence glued to a list', '```tool\ntool_name: sql\noutput:\n  - 1```\n- B', '- B'],
  ['code in a value without quotes', '```tool\ntool_name: sql\noutput: See ```js\nRun()\n```\nB', 'B'],
  ['a tool block that a thought ends', '```tool\ntool_name: sql\n<think>a</think>B', 'B'],
  ['an opener glued to prose', `Look (1.${search}Found.`, 'Look (1.\nFound.'],
  ['two blocks glued together', `${search.trimEnd()}${search}Found.`, 'Found.'],
  ['a tool block that never closes', 'A\n```tool\ntool_name: websearch\nquery: b', 'A'],
  ['an unclosed block without a name', 'A\n```tool\ntool_', 'A\n```tool\ntool_', 'A'],
  ['a fence in an unclosed block', '```tool\na: |-\n  ```\n  B', '````tool\na: |-\n  ```\n  B', ''],
  ['malformed YAML in a block', `${toolBlock('tool_name: sql\nq: "a')}B`, 'B'],
  ['fenced output leaked behind a block', `${search}output:\n\`\`\`\n1\n\`\`\`\nB`, 'B'],
  ['lines leaked behind a block', `${search}\noutput:\n  a\n  b\nB`, 'B'],
  ['a tool in a YAML fence at the very end', `${search}A\n\`\`\`yaml\ntool_name: sql\n\`\`\`\n`, 'A'],
  ['a tool in a YAML fence glued to prose', 'A.```yaml\r\nid: 1\r\ntool_name: sql\r\n```\r\nB', 'A.\nB'],
  [
    'a tool in a YAML fence that never closes',
    '```yaml\ntool_name: a<tool_calls></tool_calls>',
    '```yaml\ntool_name: a<tool_calls></tool_calls>',
  ],
  ['fences in a page in YAML', '```yaml\noutput: |\n  a\n  ```\n  b\n  ```tool\ntool_name: a\n```\nB', 'B'],
  ['a page in YAML that ends like a tool', '```yaml\noutput: |\n  a```tool\ntool_name: a\n```\nB', 'B'],
  ['a tool glued to a call in YAML', '```yaml\ntool_name: a\nq: b```tool\ntool_name: a\noutput: 1\n```\nB', 'B'],
  ['an indented fence behind YAML', '```yaml\ntool_name: a\n  ```\nIt is.\n```\nb\n```', 'It is.\n```\nb\n```'],
  ['ordinary YAML', '```yaml\na: 1\n```', '```yaml\na: 1\n```'],
  ['an internal-only tool', `${memory}Saved.`, `${memory}Saved.`],
  ['prose glued to an internal-only tool', `${memory.trimEnd()}Saved.`, `${memory}Saved.`],
  ['prose glued to a closing code fence', '```js\na\n```That is all.', '```js\na\n```\nThat is all.'],
  ['code instead of a language', '- ```curl -X GET a\n  ```\n- B', '- ```\n  curl -X GET a\n  ```\n- B'],
  ['a token in code that never closes', '```\na<|tool_call_end|>b', '```\nab', '```\na<|tool_call_end|>b'],
  ['a request in code', 'A\n```json\n\n<internal_tool>{}</internal_tool>\n```\nB', 'A\n\nB'],
  ['code that only looks like a request', '```xml\n<internalFlow>', '```xml\n<internalFlow>'],
  ['half a request in code', 'A\n```json\n<internal_tool>{', 'A\n```json\n<internal_tool>{', 'A'],
  ['half an internal tag opener', 'A <internal_tool', 'A <internal_tool', 'A'],
  ['too little of an opener to tell', 'A <intern', 'A <intern'],
  ['a closed tag, then an open one', 'A<internal_tool>{}</internal_tool>B<internal_tool>{', 'AB<internal_tool>{', 'AB'],
  ['the tail of a tag without its opener', 'A\n"size": 1}</internal_tool>B', 'A\nB'],
  ['only a token call in brackets', '[<|tool_call_start|>f(1)<|redacted_tool_call_end_kimi|>].', ''],
  ['a token call that never ends', 'A<|tool_call_start|>f(', 'A<|tool_call_start|>f(', 'A'],
  ['half a token', 'A<|tool_call', 'A<|tool_call', 'A'],
  ['the head of an end token', 'A<|red', 'A<|red', 'A'],
  ['an end token alone', 'A<|tool_call_end|>B', 'AB'],
  ['tag calls between prose', 'A<Tool_Call>{}</tool_call>B<tool_calls>[]</tool_calls>C', 'ABC'],
  ['a tag that a sentence names', 'Write <tool_calls> first.', 'Write <tool_calls> first.'],
  ['a second tag call that never closes', 'A<tool_call>1</tool_call>B<tool_call>2', 'AB'],
  ['a call that its tool ends', `A<tool_call>{}\n${search}B`, 'A\nB'],
  ['a pipe-form call', 'A<|tool_call>call:f{}<tool_call|>B', 'AB'],
  ['a pipe-form call that never closes', 'A<|tool_call>call:f{', 'A'],
  ['a pasted-content tag', 'A<search_pasted_content query="b" />B<paginate_pasted_content>C', 'ABC'],
  ['a bracket in code that begins a list entry', '- ```\n  a = [\n  ]\n  ```', '- ```\n  a = [\n  ]\n  ```'],
  ['stray brackets outside and inside code', 'A\n ]\n]`\n"]\nB\n```\n]\n```', 'A\n\nB\n```\n]\n```'],
];

const show = (text: string, isGrowing: boolean) => showPieces(readPieces(text, isGrowing), isGrowing).text;

describe.each(CASES)('%s', (_name, raw, finished, whileStreaming = finished) => {
  it('reads as an answer, finished and while streaming', () => {
    expect([show(raw, false), show(raw, true)]).toEqual([finished, whileStreaming]);
  });

  it('reads the same when it arrives letter by letter behind other prose', () => {
    const read = createPieceReader();
    const text = `First line.\nSecond line.\n\n${raw}`;
    for (let length = 0; length <= text.length; length += 1) {
      const arrived = text.slice(0, length);
      expect(showPieces(read(arrived, true), true).text).toBe(show(arrived, true));
    }
  });
});
