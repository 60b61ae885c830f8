/** Repeated thousands of times, each of these makes some naive pattern read the rest of the text again and again. */
export const HOSTILE_UNITS = [
  ['```tool\n', '```tool\na```b', '```x\n', '```yaml', '`', '```tool\ntool_name: webget\n```\noutput:\n```x\n'],
  ['<internal_tool>', '}internal_tool', '<tool_call>', '<tool_calls>', '<|tool_call_start|>', '<|tool_call>'],
  ['<search_pasted_content ', '<think>', '<think ', '</think ', '<|channel|>analysis<|message|>'],
  [
    '[',
    ']\n',
    '![a](',
    '[a](',
    '[TOOL_EXECUTED:',
    'internal_tool[MEDIA:image:',
    '**a ',
    '*a ',
    '> ',
    '1',
    '"',
    ' ',
    ' \n',
  ],
].flat();

export function repeatToLength(unit: string, length: number): string {
  return unit.repeat(Math.ceil(length / unit.length));
}
