import { describe, expect, it } from 'vitest';
import { hasModelOverride, updateModelOverride } from './modelOverrides';
import {
  extractReasoningEffortFromPrompt,
  extractVerbosityFromPrompt,
  updatePromptWithReasoningEffort,
  updatePromptWithVerbosity,
} from './promptSuffixes';

describe('prompt suffixes', () => {
  it.each([
    ['Hi ', 'high', undefined, 'Hi\n\nReasoning: high'],
    ['Hi\n\nReasoning: low', 'xhigh', undefined, 'Hi\n\nReasoning: xhigh'],
    ['Hi\n\nReasoning: low', 'auto', undefined, 'Hi'],
    ['Hi /think', 'deep', 'qwen3-30b-a3b-thinking', 'Hi /think'],
    ['Hi /think', 'standard', 'qwen3-30b-a3b-thinking', 'Hi'],
    ['Hi /think', 'medium', 'qwen3.6-27b-aeon', 'Hi'],
  ])('writes into %j the effort %s and reads it back (%s)', (prompt, effort, modelId, written) => {
    expect(updatePromptWithReasoningEffort(prompt, effort, modelId)).toBe(written);
    expect(extractReasoningEffortFromPrompt(written, modelId)).toBe(effort);
  });

  it('replaces the verbosity', () => {
    const prompt = updatePromptWithVerbosity(updatePromptWithVerbosity('Hi', 'low'), 'high');
    expect([prompt, extractVerbosityFromPrompt(prompt)]).toEqual(['Hi\n\nVerbosity: high', 'high']);
  });
});

it('keeps of a model override only what differs from the defaults', () => {
  const settings = { modelOverrides: { a: { fastMode: true, stray: 1 }, b: { maxOutputMode: 'auto' } } };
  expect(Object.keys(updateModelOverride(settings, 'a', { fastMode: false }))).toEqual(['b']);
  expect(JSON.stringify(updateModelOverride(settings, 'a', { temperature: 0 }).a)).toBe(
    '{"temperature":0,"fastMode":true}',
  );
  expect(hasModelOverride(settings, 'b')).toBe(false);
});
