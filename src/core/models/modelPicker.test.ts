import { describe, expect, it } from 'vitest';
import { AutoModelVirtual } from './autoModel';
import { getConversationSettingDisplayValue, getEffectiveAiSettings } from './effectiveAiSettings';
import { ModelType } from './modelKinds';
import { buildModelPickerSections, formatModelTokenLimit } from './modelPicker';
import { resolveIconFile } from './resolveIconFile';
import { stepTemperature, temperatureTrackPercent, valueFromPosition } from './temperatureTrack';
import type { ModelEntry } from './types';

const model = (id: string, fields: Partial<ModelEntry> = {}): ModelEntry => ({ ...AutoModelVirtual, id, ...fields });

describe('the picker', () => {
  it('lists Auto once and first, then the enabled models by type: starred, the default, the others', () => {
    const sections = buildModelPickerSections(
      [
        model('beta', { modelType: ModelType.BETA }),
        model('plain', { index: 1, enabled: undefined }),
        model('default', { index: 2 }),
        model('starred', { index: 3, starred: true }),
        model('disabled', { enabled: false }),
        model('odd', { modelType: 'something new' }),
        model('auto'),
      ],
      { defaultModelId: 'default' },
    );
    expect(
      sections.map(({ key, showBetaBadge, rows }) => [key, showBetaBadge, rows.map((row) => row.model.id)]),
    ).toEqual([
      ['auto', true, ['auto']],
      ['standard', false, ['starred', 'default', 'plain']],
      ['beta', false, ['beta']],
    ]);
    expect(sections[1]?.rows).toMatchObject([
      { recommended: true, isDefault: false },
      { recommended: false, isDefault: true },
      { recommended: false, isDefault: false },
    ]);
  });

  it.each([
    [undefined, '—'],
    [0, '—'],
    [500, '0k'],
    [512, '1k'],
    [8192, '8k'],
    [32_768, '32k'],
    [128_000, '64k'],
    [131_072, '128k'],
    [200_000, '200k'],
    [262_144, '256k'],
    [1_000_000, '400k'],
    [1_048_576, '1M'],
    [10_000_000, '2M'],
  ])('calls a window of %s tokens %s', (tokens, label) => expect(formatModelTokenLimit(tokens)).toBe(label));

  it.each([
    [{ iconFile: ' openai.svg ', operator: 'Google' }, 'openai.svg'],
    [{ iconFile: ' ', operator: ' xAI ' }, 'grok.svg'],
    [{ operator: 'Anthropic' }, 'talvenor.svg'],
    [{ operator: 'constructor' }, 'talvenor.svg'],
    [{}, 'talvenor.svg'],
  ])('finds the logo of %o', (entry, file) => expect(resolveIconFile(entry)).toBe(file));
});

describe('model options', () => {
  it('has defaults without a model', () => {
    expect(getEffectiveAiSettings(undefined)).toEqual({
      temperature: 1,
      reasoningEffort: 'auto',
      verbosity: 'medium',
      maxOutputMode: 'auto',
      fastMode: false,
      extendedCacheRetention: false,
    });
  });

  it.each([
    ['temperature', 'auto', {}, '0.7'],
    ['temperature', 'auto', { temperature: 0 }, '0.0'],
    ['temperature', 'auto', { temperature: 1.5 }, '1.5'],
    ['reasoningEffort', 'claude-opus-4-7', {}, 'Extra High'],
    ['reasoningEffort', 'gpt-5.4-pro', {}, 'auto'],
    ['verbosity', 'auto', { verbosity: 'low' }, 'Low'],
    ['maxOutputMode', 'auto', { maxOutputMode: 'max' }, 'MAX'],
    ['fastMode', 'auto', { extendedCacheRetention: true }, 'Off'],
    ['extendedCacheRetention', 'auto', { extendedCacheRetention: true }, 'On'],
  ] as const)('shows %s of %s with %o as %s', (field, id, ai, text) =>
    expect(getConversationSettingDisplayValue(field, model(id), ai)).toBe(text),
  );
});

describe('the temperature track', () => {
  it('turns a position into a tenth, and keeps the value until it is measured', () => {
    const values = [-30, 0, 50, 100, 150, 200, 260].map((position) => valueFromPosition(position, 200, 0.7));
    expect(values).toEqual([0.1, 0.1, 0.3, 0.6, 0.8, 1, 1]);
    expect(valueFromPosition(100, 0, 0.7)).toBe(0.7);
  });

  it('places the thumb', () =>
    expect([0.1, 0.5, 0.7, 1, 1.5].map(temperatureTrackPercent)).toEqual([0, 44, 67, 100, 100]));

  it('steps by exact tenths and stops at the ends', () => {
    expect([1, -1, Infinity, -Infinity].map((steps) => stepTemperature(0.7, steps))).toEqual([0.8, 0.6, 1, 0.1]);
  });
});
