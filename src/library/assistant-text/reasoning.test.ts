import { expect, it } from 'vitest';
import {
  extractReasoningFromMessageContent,
  reasoningTracePreviewLine,
  resolveReasoningTrace,
  splitAssistantReasoning,
  stripReasoningFromContent,
} from './reasoning';

it.each([
  [undefined, '', '', false],
  [' plain ', ' plain ', '', false],
  ['<think>r</think> A <think>s', 'A', 'r\n\ns', true],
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
