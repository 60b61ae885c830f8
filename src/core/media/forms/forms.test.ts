import { describe, expect, test } from 'vitest';
import {
  applyImageProviderChange,
  buildImageRunBody,
  defaultImageForm,
  imageCountOptions,
  repairImageProvider,
} from './imageForm';
import { buildMusicRunBody, defaultMusicForm, type MusicStudioForm } from './musicForm';
import { normalizeMediaProviderOptions } from './providerOptions';
import { applyVideoModelChange, buildVideoRunBody, defaultVideoForm } from './videoForm';
import { videoModelOptions } from './videoModelParams';

const input = { prompt: ' hills ', enhancedPrompt: 'green hills ', privacyMode: 'privacy-first' } as const;

/** Compares the order of the keys too. */
const expectBody = (body: object, expected: object) => expect(Object.entries(body)).toEqual(Object.entries(expected));

describe('images', () => {
  const filled = { numImages: 4, negativePrompt: ' text ', seed: 0 };

  test.each([
    ['seedream_4', 4, { size: '1:1', quality: 'basic', negativePrompt: 'text', seed: 0 }],
    ['openai', 1, { size: '1024x1024', quality: 'medium', seed: 0 }],
    ['known-to-the-portal-only', 1, {}],
  ])('the body for %s', (provider, numImages, options) => {
    expectBody(buildImageRunBody({ ...defaultImageForm(provider), ...filled }, input), {
      prompt: 'green hills',
      provider,
      numImages,
      privacyMode: 'privacy-first',
      userPrompt: 'hills',
      ...options,
      enhancedPrompt: 'green hills',
    });
  });

  test('another provider keeps what it supports', () => {
    const form = { provider: 'seedream_4', size: '2:3', quality: 'basic', ...filled };
    expect(applyImageProviderChange(form, 'openai_2')).toEqual({
      provider: 'openai_2',
      size: '2:3',
      quality: 'medium',
      numImages: 1,
      negativePrompt: '',
      seed: 0,
    });
    expect(imageCountOptions(10).map(({ value }) => value)).toEqual(['1', '2', '3', '4', '10']);
  });

  test.each([
    [[], 'openai'],
    [['xai', 'openai'], 'openai'],
    [[null, 'xai'], 'xai'],
    [{ models: [{ id: 'openai', enabled: false }, { value: 'xai' }] }, 'xai'],
    [{ providers: [{ id: 'google', enabled: false }] }, 'google'],
  ])('with the providers %j the form ends at %s', (answer, provider) => {
    expect(repairImageProvider(defaultImageForm('openai'), normalizeMediaProviderOptions(answer)).provider).toBe(
      provider,
    );
  });
});

test.each<[Partial<MusicStudioForm>, string, object]>([
  [{ style: 'ignored' }, 'green hills', { user_prompt: 'hills', enhanced_prompt: 'green hills' }],
  [{ customMode: true }, 'green hills', { user_prompt: 'green hills', style: 'Pop', title: 'Untitled Track' }],
  [
    { customMode: true, instrumental: true, style: ' Jazz ', vocalGender: 'female' },
    'Jazz',
    { user_prompt: 'Jazz', style: 'Jazz', title: 'Jazz' },
  ],
  [
    { customMode: true, lyrics: 'la'.repeat(50), vocalGender: 'male' },
    'la'.repeat(50),
    { user_prompt: 'green hills', style: 'Pop', title: 'la'.repeat(40), vocalGender: 'male' },
  ],
])('the music body for %o', (fields, prompt, rest) => {
  const form = { ...defaultMusicForm(), ...fields };
  const { customMode, instrumental } = form;
  expectBody(buildMusicRunBody(form, input), {
    model: 'suno_v5',
    prompt,
    customMode,
    instrumental,
    privacyMode: 'privacy-first',
    ...rest,
  });
});

describe('videos', () => {
  const frames = { startImageUrl: 'start', endImageUrl: 'end' };

  test.each([
    ['veo_3_1_fast', 'veo_3_1_fast', { duration: 8, aspectRatio: '16:9', startImageUrl: 'start' }],
    ['kling_3_0', 'kling_3_0', { duration: 3, qualityMode: 'std', sound: true, ...frames }],
    [
      'seedance_2',
      'seedance_2',
      { duration: 4, resolution: '480p', aspectRatio: '16:9', generateAudio: true, ...frames },
    ],
    ['wan_2_7_t2v', 'wan_2_7_i2v', { duration: 2, resolution: '720p', aspectRatio: '16:9', startImageUrl: 'start' }],
    ['unlisted', 'unlisted', {}],
  ])('the body for %s with sound and both frames', (chosen, model, options) => {
    expectBody(buildVideoRunBody({ ...defaultVideoForm(chosen), sound: true, ...frames }, input), {
      prompt: 'green hills',
      model,
      mode: 'generate',
      user_prompt: 'hills',
      privacy_mode: 'privacy-first',
      ...options,
      enhanced_prompt: 'green hills',
    });
  });

  test('another model keeps what it supports', () => {
    const form = { ...defaultVideoForm('kling_3_0'), duration: '10', sound: true, ...frames };
    expect(applyVideoModelChange(form, 'runway_gen4')).toEqual({
      model: 'runway_gen4',
      duration: '10',
      resolution: '720p',
      aspectRatio: '16:9',
      sound: false,
      startImageUrl: 'start',
    });
  });

  test('20 models are offered, of two with one name the first', () => {
    const ids = videoModelOptions().map(({ value }) => value);
    expect([ids.length, ids.filter((id) => id.startsWith('wan'))]).toEqual([20, ['wan_2_6', 'wan_2_7_t2v']]);
  });
});
