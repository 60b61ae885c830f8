import { expect, test } from 'vitest';
import { PROVIDERS } from '@/core/media/catalogs/imageProviders';
import { SUNO_MODELS } from '@/core/media/catalogs/musicModels';
import { VIDEO_MODELS } from '@/core/media/catalogs/videoModels';
import { getConstraints } from './getConstraints';
import { autoCorrectSelections, getAvailableOptions, getDisabledReason, validateSelections } from './optionRules';

const ONLY_SHORT = '1080p resolution only available with 5s duration';

test('the constraint tables cover the catalogs, but for ten image providers', () => {
  const covered = (type: string, models: readonly { id: string }[]) => [
    models.length,
    models.filter(({ id }) => getConstraints(type, id)).length,
  ];
  expect([covered('image', PROVIDERS), covered('video', VIDEO_MODELS), covered('music', SUNO_MODELS)]).toEqual([
    [24, 14],
    [29, 29],
    [6, 6],
  ]);
});

test.each([
  ['runway_gen4', { quality: '720p', duration: '5' }, 'quality', '1080p', null],
  ['runway_gen4', { quality: '720p', duration: '5' }, 'duration', 10, null],
  ['runway_gen4', { quality: '720p', duration: '10' }, 'quality', '1080p', ONLY_SHORT],
  ['runway_gen4', { quality: '1080p', duration: '5' }, 'duration', 10, ONLY_SHORT],
  ['runway_gen4', {}, 'duration', 10, '10s duration only available with 720p quality'],
  [
    'veo_3_1_fast',
    { aspectRatio: '9:16' },
    'generationMode',
    'REFERENCE_2_VIDEO',
    'REFERENCE_2_VIDEO mode only supports 16:9 aspect ratio',
  ],
  ['kling_2_6', {}, 'duration', 5, null],
  ['hailuo', {}, 'duration', 5, 'This duration is not supported by Hailuo'],
  ['sora', {}, 'quality', '1080p', null],
  ['constructor', {}, 'duration', 5, null],
])('%s with %o, asking for %s %s', (model, selections, option, value, reason) => {
  expect(getDisabledReason('video', model, option, value, selections)).toBe(reason);
});

test('selections are validated and corrected against the lists', () => {
  expect(validateSelections('image', 'seedream_4', { numImages: 5, quality: '' }).errors).toEqual([
    'Invalid numImages: 5',
  ]);
  expect(validateSelections('image', 'unlisted', {})).toEqual({ valid: false, errors: ['Invalid provider/model'] });
  expect(autoCorrectSelections('video', 'kling_2_6', { aspectRatio: '4:3', duration: 15 })).toEqual({
    aspectRatio: '1:1',
    duration: '5',
  });
  expect(getAvailableOptions('video', 'wan_2_6', 'mode', {})).toEqual(['text_to_video', 'audio']);
});
