import { expect, test } from 'vitest';
import { estimateComposerAttachmentChars, lastUserTurnCharEstimate } from './charEstimates';
import { clampWorkerTaskInputText } from './clampWorkerTaskInputText';
import { assessComposerInputWarning, assessInputBudget, getModelInputBudget } from './inputBudget';
import { DETERMINISTIC_INPUT_TOO_LARGE_TEST_VECTORS, isDeterministicInputTooLargePayload } from './inputTooLarge';

const model = { id: 'm', name: 'Mini', tokenLimit: 200 };

test.each([
  [{ tokenLimit: 200_000 }, 100_000],
  [{ tokenLimit: 1_000_000 }, 872_000],
  [{ tokenLimit: 0 }, 64_000],
  [{ outputTokenLimit: 300 }, 1],
  [{ inputTokenLimit: 7 }, 7],
  [{ id: 'auto' }, 920_576],
])('a model with %j takes %i tokens', (fields, budget) => {
  expect(getModelInputBudget({ ...model, ...fields })).toBe(budget);
});

test.each([
  [-5, 'ok', 0],
  [108_799.9, 'ok', 0],
  [108_800, 'warn', 0],
  [128_000, 'warn', 0],
  [128_001, 'overflow', 1],
])('%d tokens without a model: %s', (estimate, fit, overflowTokens) => {
  expect(assessInputBudget(undefined, estimate)).toMatchObject({ fit, overflowTokens });
});

test('the composer warns of text and attachments together', () => {
  expect(assessComposerInputWarning(model, 'text')).toBeUndefined();
  expect(assessComposerInputWarning(model, 'text', 396)?.level).toBe('warning');
  expect(assessComposerInputWarning(model, 'text', 397)).toEqual({
    level: 'critical',
    message:
      "Estimated input (~101 tokens) exceeds Mini's budget (~100 tokens). Shorten the message or choose another model.",
  });
});

const pasted = (lines: number) => ({
  text: Array(lines).fill('a').join('\n'),
  metadata: { is_pasted_content: true, paste_mode: 'reference' },
});

test.each([
  [pasted(0), 0],
  [pasted(10), 280],
  [pasted(15), 300],
  [pasted(25), 300],
  [{ text: 'abc', metadata: { char_count: 50 } }, 50],
  [{ text: 'abc' }, 3],
  [{ metadata: { char_count: -1 } }, 0],
])('attachment %# adds its characters', (attachment, chars) => {
  expect(estimateComposerAttachmentChars([attachment])).toBe(chars);
});

test('the last user turn counts its text parts only', () => {
  const content = [{ type: 'text', text: 'abc' }, { type: 'image', text: 'no' }, null];
  expect(
    lastUserTurnCharEstimate([
      { role: 'user', content: 'earlier' },
      { role: 'user', content },
      { role: 'assistant', content: 'x' },
    ]),
  ).toBe(3);
});

test('an over-large input is recognised at any depth of an error, even one that refers to itself', () => {
  for (const message of DETERMINISTIC_INPUT_TOO_LARGE_TEST_VECTORS) {
    expect(isDeterministicInputTooLargePayload({ errors: [{ message }] })).toBe(true);
  }
  const error: Record<string, unknown> = { message: 'Rate limit reached' };
  error.cause = error;
  expect(isDeterministicInputTooLargePayload(error)).toBe(false);
});

test('a worker input over its cap keeps its head and tail', () => {
  const text = 'h'.repeat(20_000) + 't'.repeat(20_000);
  expect(clampWorkerTaskInputText(text).split('\n')).toEqual([
    'h'.repeat(19_200),
    `[... worker input truncated at ${(32_000).toLocaleString()} chars (worker) ...]`,
    't'.repeat(12_800),
  ]);
  expect(clampWorkerTaskInputText(text, 'web-research')).toBe(text);
});
