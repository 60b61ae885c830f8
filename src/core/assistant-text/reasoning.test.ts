import { expect, it } from 'vitest';
import { readPieces } from './pieces';
import { endsInThought, joinThoughts } from './reasoning';
import { showPieces } from './showPieces';

const ANALYSIS = '<|channel|>analysis<|message|>';
const FINAL = '<|start|>assistant<|channel|>final<|message|>';

it.each([
  ['', '', '', false],
  [' plain ', 'plain', '', false],
  ['<think> </think>\nA', 'A', '', false],
  ['<THINK mode="x">r</thought>A<redacted_thinking>s</think>B', 'AB', 'r\n\ns', false],
  ['<thinking>r</thinking>A', '<thinking>r</thinking>A', '', false],
  ['A <think', 'A <think', '', false],
  ['A <think>', 'A', '', true],
  ['<think>r</think>A<think>s\n*[Generation was interrupted]*', 'A', 'r\n\ns', true],
  ['<think>```tool\na: 1\n</think>B', 'B', '```tool\na: 1', false],
  [`A${ANALYSIS} r ${FINAL}B`, 'AB', 'r', false],
  [`${ANALYSIS}${FINAL}<think>r</think>B`, 'B', 'r', false],
  [`A${ANALYSIS}r`, 'A', 'r', true],
  [`${FINAL}${ANALYSIS}r`, FINAL, 'r', true],
])('tells the answer from the reasoning in %j', (text, answer, reasoning, isOpen) => {
  const pieces = readPieces(text);
  expect([showPieces(pieces).text, joinThoughts(pieces), endsInThought(pieces)]).toEqual([answer, reasoning, isOpen]);
});
