import { describe, expect, it } from 'vitest';
import { AutoModelVirtual } from './autoModel';
import { ModelType } from './modelKinds';
import { groupModelsForComposerMenu } from './modelMenu';
import { getVisibleConversationSettingRows } from './modelSupport';
import {
  getDefaultReasoningEffortForModel,
  getReasoningEffortLabel,
  getReasoningEffortOptions,
} from './reasoningEffort';
import { clampTemperature, isTemperatureEditable } from './temperature';
import type { ModelEntry } from './types';

const model = (fields: Partial<ModelEntry>): ModelEntry => ({ ...AutoModelVirtual, starred: false, ...fields });

describe('reasoning effort', () => {
  it.each([
    ['claude-opus-4-6', 'low medium high max', 'high'],
    ['claude-opus-4-7', 'low medium high xhigh max', 'xhigh'],
    ['claude-opus-4-8', 'low medium high xhigh max', 'high'],
    ['gpt-5-4-pro', 'medium high xhigh', 'auto'],
    ['gpt-5.5-pro-reasoning', 'medium high xhigh', 'auto'],
    ['gpt-5.2-pro', 'none auto low medium high xhigh', 'auto'],
    ['gpt-5.2-codex', 'low medium high xhigh', 'auto'],
    ['gpt-5.6-codex', 'low medium high xhigh', 'medium'],
    ['gpt-5.6', 'none low medium high xhigh max', 'medium'],
    ['grok-4.5', 'none auto low medium high', 'auto'],
    ['qwen3.6-35b-a3b', 'none low medium high', 'none'],
    ['qwen3.6-27b-aeon', 'none low medium high', 'medium'],
    ['qwen3-30b-a3b-thinking', 'deep standard', 'deep'],
    ['gpt-5-chat', 'auto low medium high', 'low'],
    ['gpt-5-chat-latest', 'auto low medium high', 'auto'],
    ['kimi-k3', 'auto low medium high', 'max'],
  ])('%s offers %s and defaults to %s', (id, values, defaultValue) => {
    expect(getReasoningEffortOptions(id).map(({ value }) => value)).toEqual(values.split(' '));
    expect(getDefaultReasoningEffortForModel(id)).toBe(defaultValue);
  });

  it.each([
    ['gpt-5-4-pro', undefined, 'Auto'],
    ['gpt-5-4-pro', 'auto', 'auto'],
    ['qwen3.6-35b-a3b', 'none', 'Off'],
  ])('%s labels %s as %s', (id, value, label) => {
    expect(getReasoningEffortLabel(id, value)).toBe(label);
  });
});

describe('temperature', () => {
  it.each([
    [0, 0.1],
    [1.37, 1],
    [0.26, 0.3],
    [0.74, 0.7],
    [0.35, 0.4],
    [0.1 + 0.2, 0.3],
  ])('clamps %d to %d', (value, clamped) => {
    expect(clampTemperature(value)).toBe(clamped);
  });

  it.each<[Partial<ModelEntry>, boolean]>([
    [{ id: 'GPT-5', operator: 'OpenAI' }, false],
    [{ id: 'gpt-5.4-mini', operator: 'OpenAI' }, false],
    [{ id: 'gpt-5.2-codex', operator: 'OpenAI' }, true],
    [{ id: 'gpt-5', operator: 'xAI' }, true],
    [{ id: 'gpt-5', operator: 'Anthropic' }, true],
    [{ id: 'claude-sonnet-5', operator: 'Anthropic' }, false],
    [{ id: 'claude-sonnet-5', operator: '' }, false],
    [{ id: 'claude-opus-4-6', operator: 'Anthropic' }, true],
    [{ fixedTemperature: true }, false],
  ])('of %j is editable: %s', (fields, editable) => {
    expect(isTemperatureEditable(model(fields))).toBe(editable);
  });
});

it.each<[Partial<ModelEntry>, string]>([
  [{ outputTokenLimit: 8192 }, 'temperature'],
  [{ outputTokenLimit: 8193, operator: 'Anthropic' }, 'temperature maxOutputMode extendedCacheRetention'],
  [
    { supportsFastMode: true, supportsVerbosity: true, supportsReasoningEffort: true },
    'temperature reasoningEffort verbosity fastMode',
  ],
])('a model with %j has the rows %s', (fields, rows) => {
  expect(getVisibleConversationSettingRows(model(fields))).toEqual(rows.split(' '));
});

it('groups the menu by type, with starred models and then the default one first', () => {
  const standard = { modelType: ModelType.Standard };
  const models = [
    model({ id: 'beta', modelType: ModelType.BETA }),
    model({ id: 'second', index: 2, ...standard }),
    model({ id: 'first', index: 1, ...standard }),
    model({ id: 'default', index: 5, ...standard }),
    model({ id: 'starred', index: 9, starred: true, ...standard }),
    model({ id: 'untyped', modelType: 'other' }),
  ];
  const groups = groupModelsForComposerMenu(models, { systemDefaultModelId: 'default' });
  expect(groups.map((group) => [group.label, ...group.models.map(({ id }) => id)])).toEqual([
    ['Standard', 'starred', 'default', 'first', 'second'],
    ['Beta', 'beta'],
  ]);
});
