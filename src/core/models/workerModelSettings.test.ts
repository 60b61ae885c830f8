import { expect, test } from 'vitest';
import {
  DEFAULT_WORKER_MODEL_SETTINGS,
  normalizeWorkerModelSettings,
  type WorkerModelSettings,
} from './workerModelSettings';

const defaults: WorkerModelSettings = { ...DEFAULT_WORKER_MODEL_SETTINGS, tier: 'advanced' };

test.each([
  null,
  7,
  'on',
  { tier: 'gold', enabled: 'no', customModelId: ' ', followUpSuggestionsFrequency: 'daily', extra: 1 },
])('%j gives the defaults', (stored) => {
  expect(normalizeWorkerModelSettings(stored, defaults)).toStrictEqual(defaults);
});

test('valid values beat the defaults and survive a second reading', () => {
  const settings = normalizeWorkerModelSettings({ tier: 'basic', enabled: false, customModelId: ' m ' }, defaults);
  expect(settings).toMatchObject({ tier: 'basic', enabled: false, customModelId: 'm' });
  expect(normalizeWorkerModelSettings(settings, settings)).toEqual(settings);
});

test.each([
  [0, 1, 1000],
  [7.9, 7, 1000],
  [1e6, 20, 300_000],
  [' 12 ', 12, 1000],
  [null, 1, 1000],
  ['many', 5, 10_000],
  [{}, 5, 10_000],
])('%j reads as a batch of %i and a pause of %i', (value, batchSize, intervalMs) => {
  expect(normalizeWorkerModelSettings({ indexing: { batchSize: value, intervalMs: value } }).indexing).toMatchObject({
    batchSize,
    intervalMs,
  });
});
