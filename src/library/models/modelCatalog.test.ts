import { expect, test, vi } from 'vitest';
import { OpenAIModelID } from '@/core/models/modelIds';
import { ModelOperator, ModelType } from '@/core/models/modelKinds';
import { DEPRECATED_MODEL_MAP } from '@/core/models/retiredModels';
import { getAvailableModels, getModelByIdOrName, getModelIdFromName, OpenAIModels } from './modelCatalog';

const models = Object.values(OpenAIModels);

test('the catalog, its ids and its aliases agree', () => {
  expect(Object.keys(OpenAIModels).sort()).toEqual(Object.values(OpenAIModelID).sort());
  expect({
    all: models.length,
    enabled: models.filter((model) => model.enabled).length,
    starred: models.filter((model) => model.starred).length,
    aliases: Object.keys(DEPRECATED_MODEL_MAP).length,
    shadowedByAlias: models.filter((model) => getModelByIdOrName(model.id) !== model).length,
  }).toEqual({ all: 70, enabled: 49, starred: 27, aliases: 76, shadowedByAlias: 15 });
  for (const model of models) {
    expect(Object.values(ModelOperator)).toContain(model.operator);
    expect(Object.values(ModelType)).toContain(model.modelType);
  }
});

test.each([
  ['AUTOMATIC MODEL SELECTION ', 'auto'],
  [' AUTO', 'auto'],
  ['GPT-5.2', 'gpt-5.4'],
  ['gpt-5.6-sol', 'gpt-5.6-sol'],
  ['GPT-5.6-SOL', undefined],
  ['GPT-5.4 Enterprise', 'gpt-5.4'],
  ['claude-opus-4-6', 'claude-opus-4-8'],
  ['Claude Opus 4.6', 'claude-opus-4-6'],
  ['gpt-5.1-reasoning', 'gpt-5.2-reasoning'],
  ['constructor', undefined],
  ['', undefined],
  [null, undefined],
])('%j names the model %s', (value, id) => {
  expect(getModelByIdOrName(value)?.id).toBe(id);
  expect(getModelByIdOrName(value) === undefined).toBe(id === undefined);
});

test('an unknown name is told to a debugging caller and falls back where an id is needed', () => {
  const debug = vi.fn();
  getModelByIdOrName('Nobody', { debug });
  expect(debug).toHaveBeenCalledWith('[getModelByIdOrName] Unknown model identifier: "Nobody"');
  expect(['Nobody', 'GPT-5.5 Pro'].map(getModelIdFromName)).toEqual(['gpt-5.4', 'gpt-5.5-pro']);
});

test.each([
  [undefined, 47],
  ['BRIMORA', 48],
  ['OSTREL', 49],
  ['talvenor', 49],
])('the instance %s offers %i models, in the order of the ids', (instance, count) => {
  const offered = getAvailableModels(instance);
  expect(offered).toHaveLength(count);
  expect(offered.slice(0, 2).map(({ id }) => id)).toEqual(['gpt-4o', 'gpt-5.4']);
});
