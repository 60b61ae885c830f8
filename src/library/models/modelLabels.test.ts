import { expect, test } from 'vitest';
import { AutoModelVirtual } from '@/core/models/autoModel';
import {
  getAssistantMessageFallbackNote,
  resolveAssistantMessageModel,
  resolveAssistantMessageModelForDisplay,
} from './assistantMessageModel';
import {
  formatAssistantMessageModelTooltip,
  formatAutoComposerChipLabel,
  formatCompactModelDisplayName,
} from './modelLabels';

test.each([
  ['GPT-5.4 Enterprise', 'GPT-5.4', 'Auto (GPT-5.4)'],
  ['Claude Opus 4.8', 'Opus 4.8', 'Auto (Opus 4.8)'],
  ['Qwen 3.6 35B A3B (Thinking)', 'Qwen 3.6', 'Auto (Qwen 3.6)'],
  ['Qwen 3.6 27B AEON', 'Qwen 3.6 AEON', 'Auto (Qwen 3.6 AE…)'],
  ['Qwen3 Guard 0.6B', 'Qwen3 Guard', 'Auto (Qwen3 Guard)'],
  ['GPT-OSS-20B', 'GPT-OSS-20B', 'Auto (GPT-OSS-20B)'],
  ['Gemini 3.1 Flash Lite', 'Gemini 3.1 Flash Lite', 'Auto (Gemini 3.1…)'],
  ['GPT-5.6 Terra', 'GPT-5.6 Terra', 'Auto (GPT-5.6 Ter…)'],
])('%s is shortened', (name, compact, chip) => {
  expect(formatCompactModelDisplayName(name)).toBe(compact);
  expect(formatAutoComposerChipLabel({ name })).toBe(chip);
});

test('the tooltip tells how an answer is being made', () => {
  const fallbackNote = getAssistantMessageFallbackNote({
    fallbackAttempts: [{ toModelName: 'A' }, { toModelName: 'B' }],
  });
  expect(
    formatAssistantMessageModelTooltip(
      { name: 'Claude Opus 4.8' },
      { autoSelected: true, temperature: 0.7, generating: true, fallbackNote },
    ),
  ).toBe('Auto · Opus 4.8 · Temperature 0.7 · Generating… (Re-routed via B)');
  expect(formatAssistantMessageModelTooltip()).toBe('AI Assistant response');
  expect(getAssistantMessageFallbackNote({ finalRespondingModelName: 'B' })).toBeUndefined();
});

test("an answer's own model comes first, and only the current answer borrows the conversation's", () => {
  const catalog = ['a', 'b'].map((id) => ({ ...AutoModelVirtual, id, name: id.toUpperCase() }));
  const conversationModel = catalog[0];
  expect(resolveAssistantMessageModel({ model: { name: 'Own' }, modelId: 'a' }, catalog)).toEqual({ name: 'Own' });
  expect(resolveAssistantMessageModel({ modelId: 'gone', modelSettings: { name: 'B' } }, catalog)?.id).toBe('b');
  expect(resolveAssistantMessageModel({ role: 'user', modelId: 'a' }, catalog)).toBeUndefined();
  expect(resolveAssistantMessageModelForDisplay({}, catalog, { conversationModel })).toBeUndefined();
  expect(resolveAssistantMessageModelForDisplay({}, catalog, { conversationModel, isTailAssistant: true })?.id).toBe(
    'a',
  );
});
