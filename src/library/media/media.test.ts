import { expect, test } from 'vitest';
import { resolveImageOperation, trimInputImagesToMax } from './imageOperation';
import { resolveMusicAudioPreviewUrl, resolveMusicPlayerAudioUrl } from './musicAudioUrls';
import { resolveMusicOperation } from './musicOperation';
import { getImageQualityLabel } from './optionLabels';
import { runHasDeliverableOutput, shouldShowLibraryInProgressTile } from './runTiles';
import { createSharePageLinks } from './sharePage';
import { getImageTechnicalMetadata, getMusicTechnicalMetadata, getVideoTechnicalMetadata } from './technicalMetadata';
import { getBaseVideoModelId, resolveVideoOperation } from './videoOperation';

test.each([
  [getImageTechnicalMetadata, { provider: 'openai' }, { model: 'openai', model_display_name: 'GPT Image 1.5' }],
  [
    getImageTechnicalMetadata,
    {
      provider: 'cached',
      file_size: 20,
      metadata: { file_size: 10, model_display_name: 'Old', model: 'seedream_4_5' },
    },
    { model: 'seedream_4_5', model_display_name: 'Seedream 4.5', file_size: 20, provider: 'cached' },
  ],
  [getImageTechnicalMetadata, { provider: 'cached' }, { model: 'cached', model_display_name: 'cached' }],
  [getMusicTechnicalMetadata, { model_version: 'suno-v5' }, { model: 'suno-v5', model_display_name: 'Suno V5' }],
  [
    getVideoTechnicalMetadata,
    { provider: 'veo-9', expiry_disabled: false, file_size: 0, mime_type: '' },
    { model: 'veo-9', model_display_name: 'Google Veo', file_size: 0, expiry_disabled: false },
  ],
])('technical metadata %#, in display order', (read, item, expected) => {
  expect(Object.entries(read(item))).toEqual(Object.entries(expected));
});

test('a quality label loses its resolution, and an unknown quality gets a capital', () => {
  expect(['basic', 'draft'].map((quality) => getImageQualityLabel(quality, 'seedream_4'))).toEqual([
    'Standard',
    'Draft',
  ]);
});

test.each([
  [
    { textToImage: false },
    0,
    'auto',
    { blocked: true, suggestedProviderId: 'seedream_4_5', helperText: 'P requires an input image.' },
  ],
  [{ imageEdit: true }, 2, 'auto', { blocked: true, maxInputImages: 1 }],
  [{ styleReference: true }, 2, 'auto', { blocked: false, variation_mode: 'style', maxInputImages: 8 }],
  [
    { imageEdit: true, imageVariation: true },
    1,
    'auto',
    { mode: 'edit', edit_mode: 'focus', ambiguous: true, helperText: '' },
  ],
  [{ imageVariation: true, styleReference: true }, 1, 'auto', { variation_mode: 'similar', ctaLabel: 'Apply style' }],
  [{ imageVariation: true }, 1, 'style', { blocked: true, suggestedProviderId: 'flux_kontext_pro' }],
  [{}, 1, 'auto', { mode: 'edit', blocked: true, suggestedProviderId: 'openai' }],
] as const)('an image provider with %o and %i inputs, intent %s', (features, inputs, intent, expected) => {
  expect(resolveImageOperation({ id: 'openai', name: 'P', features }, inputs, intent)).toMatchObject(expected);
});

test('empty entries take none of the places for input images', () => {
  expect([2, -1].map((limit) => trimInputImagesToMax(['a', '', 'c', 'd'], limit))).toEqual([['a', 'c'], []]);
});

test.each([
  ['runway_aleph', ['image'], 'auto', { blocked: true, suggestedModelId: 'wan_2_7_i2v' }],
  ['runway_aleph', ['image', 'video'], 'auto', { mode: 'modify', blocked: false }],
  ['veo_3_1_fast', ['video'], 'modify', { blocked: true, suggestedModelId: 'runway_aleph' }],
  ['unlisted', ['image'], 'auto', { mode: 'generate', blocked: false }],
  ['unlisted', ['video'], 'auto', { blocked: true, suggestedModelId: 'veo_3_1_fast' }],
] as const)('%s with %j, intent %s', (model, kinds, intent, expected) => {
  expect(
    resolveVideoOperation(
      model,
      kinds.map((kind) => ({ kind })),
      intent,
    ),
  ).toMatchObject(expected);
});

test('only a music model of the catalog extends a track', () => {
  expect(['suno_v4', 'unlisted'].map((model) => resolveMusicOperation(model, true).blocked)).toEqual([false, true]);
});

test('video models fall into families', () => {
  const models = ['veo_3_1_fast', 'kling_2_1_standard', 'seedance_2_fast', 'sora_turbo', 'grok_video'];
  expect(models.map(getBaseVideoModelId)).toEqual(['veo_3_1', 'kling_2_1', 'seedance', 'sora', 'grok_video']);
});

test.each([
  [{ status: 'processing' }, false, true],
  [{ status: 'processing', musicId: 'm' }, true, false],
  [{ status: 'cancelled' }, false, true],
  [{ status: 'queued' }, true, false],
])('the run %o: has an output %s, has a tile %s', (run, ...expected) => {
  expect([runHasDeliverableOutput(run), shouldShowLibraryInProgressTile(run)]).toEqual(expected);
});

test('a track plays from its own address, else from its id unless it is speech', () => {
  expect(resolveMusicAudioPreviewUrl({ musicId: 'm' }, { music: { audioData: ' /music/a ' } })).toBe('/api/music/a');
  expect(resolveMusicAudioPreviewUrl({ musicId: 'm' })).toBe('/api/music/m/stream');
  expect(resolveMusicPlayerAudioUrl({ music_id: 'tts-1', audio_data: 'data:audio' })).toBe('data:audio');
});

test.each([
  ['X', 'https://x.example/post?url=%2Fp%2F1&text=Salt%20%26url%3Dpepper%20-%20hot'],
  ['twitter', 'https://x.example/post?url=%2Fp%2F1&text=Salt%20%26url%3Dpepper%20-%20hot'],
  ['email', 'mailto:?subject=Salt%20%26url%3Dpepper&body=hot%0A%0A%2Fp%2F1'],
  ['threads', '/p/1'],
  ['constructor', '/p/1'],
])("the share address for %s, to which a title can't add parameters", (network, expected) => {
  const { generateSocialShareUrl } = createSharePageLinks({
    networks: { x: 'https://x.example/post' },
    downloadPages: { ios: '/ios', android: '/android', desktop: '/download' },
  });
  expect(generateSocialShareUrl(network, '/p/1', 'Salt &url=pepper', 'hot')).toBe(expected);
});
