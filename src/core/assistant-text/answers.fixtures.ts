import fc from 'fast-check';

export const toolBlock = (body: string) => `\`\`\`tool\n${body}\n\`\`\`\n`;

export function searchBody(resultCount: number): string {
  const results = Array.from({ length: resultCount }, (_, n) => `{ title: T${n}, href: "https://a.example/${n}" }`);
  return `tool_name: websearch\noutput:\n  results: [${results.join(', ')}]`;
}

export const FETCH_BODY = 'tool_name: webget\nurl: https://a.example\noutput: Page';

const SOUND_PIECES = [
  'Plain words.\n',
  'More words here\n\n',
  '\n\n\n',
  '```js\nlet a = [\n]\n```\n',
  '```py\nimport os\n\n\nrun()\n```\n',
  toolBlock(searchBody(2)),
  toolBlock(FETCH_BODY),
  toolBlock('tool_name: create_memory\noutput: ok'),
];

const DAMAGED_PIECES = [
  ['```', '```\n', '````\n', '```tool\n', '```yaml\n', '```Glued', `\`\`\`yaml\n${FETCH_BODY}\n\`\`\`\n`],
  ['tool_name: webget\n', 'output:\n', '  indented words\n', 'words', ' ', '\n', '\r\n', '\r', ']\n', ']```\n', '}'],
  ['<internal_tool>', '{"tool":"generate_image"}', '</internal_tool>', '}</INTERNAL_TOOL>', '[MEDIA:image:abc]'],
  ['<tool_call>', '</tool_call>', '<tool_call|>', '<|tool_call_start|>', '<|tool_call_end|>', '<|to', '>'],
  ['<search_pasted_content ', '<think>', '</think>', '<|channel|>analysis<|message|>'],
].flat();

/** The versions of an answer, partly damaged, as it grows by pieces of any length and now and then is rewritten. */
export const growingAnswer = fc
  .record({
    pieces: fc.array(
      fc.oneof(
        { weight: 3, arbitrary: fc.constantFrom(...SOUND_PIECES) },
        { weight: 2, arbitrary: fc.constantFrom(...DAMAGED_PIECES) },
      ),
      { maxLength: 24, size: 'max' },
    ),
    step: fc.integer({ min: 3, max: 90 }),
    rewriteAt: fc.nat(),
    insertion: fc.constantFrom(...DAMAGED_PIECES),
  })
  .map(({ pieces, step, rewriteAt, insertion }) => {
    const text = pieces.join('');
    const versions = Array.from({ length: Math.ceil(text.length / step) }, (_, n) => text.slice(0, (n + 1) * step));
    const at = rewriteAt % (text.length + 1);
    return [...versions, text.slice(0, at) + insertion + text.slice(at)];
  });
