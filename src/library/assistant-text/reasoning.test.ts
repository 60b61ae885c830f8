import { expect, it } from 'vitest';

import {
  extractReasoningFromMessageContent,
  reasoningTracePreviewLine,
  resolveReasoningTrace,
  splitAssistantReasoning,
  stripReasoningFromContent,
} from './reasoning';

const ANALYSIS = '<|channel|>analysis<|message|>';
const FINAL = '<|start|>assistant<|channel|>final<|message|>';

it.each([
  [undefined, '', '', false],
  [' plain ', ' plain ', '', false],
  ['<think> </think>\nA', 'A', '', false],
  ['<THINK mode="x">r</thought>A<redacted_thinking>s</think>B', 'AB', 'r\n\ns', false],
  ['<thinking>r</thinking>A', '<thinking>r</thinking>A', '', false],
  ['A <think', 'A <think', '', false],
  ['A <think>', 'A', '', true],
  ['<think>r</think>A<think>s\n*[Generation was interrupted]*', 'A', 'r\n\ns', true],
  [`A${ANALYSIS} r ${FINAL}B`, 'AB', 'r', false],
  [`${ANALYSIS}${FINAL}<think>r</think>B`, 'B', 'r', false],
  [`A${ANALYSIS}r`, 'A', 'r', true],
  [`${FINAL}${ANALYSIS}r`, FINAL, 'r', true],
])('splits %j', (text, answer, reasoning, isReasoningStreaming) => {
  expect(splitAssistantReasoning(text)).toEqual({ answer, reasoning, isReasoningStreaming });
  expect(extractReasoningFromMessageContent(text)).toBe(reasoning);
});

it('strips only closed reasoning', () => {
  expect(stripReasoningFromContent('<think>r</think> A <think>s')).toBe('A <think>s');
  expect(stripReasoningFromContent(null)).toBeNull();
});

it('prefers a stored trace that has text', () => {
  const content = '<think>inline</think>';
  const stored = { text: 'stored', durationMs: 5 };
  expect(resolveReasoningTrace({ content, metadata: { reasoningTrace: stored } })).toBe(stored);
  expect(resolveReasoningTrace({ content, metadata: { reasoningTrace: { text: '' } } })).toEqual({
    text: 'inline',
    source: 'inline',
  });
  expect(resolveReasoningTrace({ content: 'A' })).toBeNull();
});

it('previews the first line that is not blank', () => {
  const line = 'x'.repeat(80);
  expect([` \n${line}\nb`, `${line}y`, ''].map(reasoningTracePreviewLine)).toEqual([line, `${line}…`, '']);
});
