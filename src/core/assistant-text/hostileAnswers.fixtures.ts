import { toolBlock } from './answers.fixtures';

/** Repeated thousands of times, each of these makes some naive pattern read the rest of the text again and again. */
export const HOSTILE_UNITS = [
  ['```tool\n', '```tool\na```b', '```x\n', '```yaml', '`', '```tool\ntool_name: webget\n```\noutput:\n```x\n'],
  ['a```tool\n\n```a\n', '```yaml\ntool_name: a\n  ```\n', 'a```\n````\na```\n```\n`````\n`````\n'],
  ['<internal_tool>', '}internal_tool', '<tool_call>', '<tool_calls>', '<|tool_call_start|>', '<|tool_call>'],
  ['<search_pasted_content ', '<think>', '<think ', '</think ', '<|channel|>analysis<|message|>'],
  [
    '[',
    ']\n',
    '![a](',
    '[a](',
    '[TOOL_EXECUTED:',
    'internal_tool[MEDIA:image:',
    '```tool\na: b',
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

// At this length one pass takes milliseconds and a pass for each unit takes far longer than the limit.
const LENGTH = 400_000;
export const HOSTILE_LIMIT_MS = 4000;

/**
 * Measures `read` on an answer made of the unit, once as prose and once inside a tool block. Only its own thread counts:
 * on a busy machine, the engine's collector and compiler take more time beside it.
 */
export function processorMsForHostile(unit: string, read: (content: string) => unknown): number {
  const hostile = repeatToLength(unit, LENGTH);
  const started = process.threadCpuUsage();
  read(`<think></think>A\n${hostile}z`);
  read(toolBlock(`tool_name: webget\nurl: u\noutput: a: b ${hostile}z`) + '`a`');
  const { user, system } = process.threadCpuUsage(started);
  return (user + system) / 1000;
}
