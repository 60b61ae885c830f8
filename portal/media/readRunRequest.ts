import { Refusal } from '../http/reply.ts';
import { requireOneOf, requireText } from '../http/route.ts';
import { textOrEmpty, type JsonRecord } from '../values.ts';
import type { ItemDetails, MediaType } from './MediaRecords.ts';

export const PRIVACY_MODES = ['quality-optimized', 'privacy-first'];

const MAX_IMAGES = 10;
const TITLE_WORDS = 6;

// The three bodies spell their keys in different styles, and the hosted portal reads each in its own style only.
const KEYS = {
  image: {
    model: 'provider',
    typedPrompt: 'userPrompt',
    privacy: 'privacyMode',
    others: ['numImages', 'size', 'quality', 'negativePrompt', 'seed', 'enhancedPrompt'],
  },
  music: {
    model: 'model',
    typedPrompt: 'user_prompt',
    privacy: 'privacyMode',
    others: ['customMode', 'instrumental', 'style', 'title', 'vocalGender', 'enhanced_prompt'],
  },
  video: {
    model: 'model',
    typedPrompt: 'user_prompt',
    privacy: 'privacy_mode',
    others: [
      'mode',
      'duration',
      'qualityMode',
      'sound',
      'resolution',
      'aspectRatio',
      'generateAudio',
      'startImageUrl',
      'endImageUrl',
      'enhanced_prompt',
    ],
  },
};

export function titleFromPrompt(prompt: string): string {
  return prompt.trim().split(/\s+/).slice(0, TITLE_WORDS).join(' ');
}

/** Reads "16:9" and "1536x1024". Other sizes give a square. */
function readAspect(size: unknown): number | undefined {
  const [, width, height] = /^([1-9]\d*)[:x]([1-9]\d*)$/.exec(textOrEmpty(size)) ?? [];
  return width ? Math.min(8, Math.max(1 / 8, Number(width) / Number(height))) : undefined;
}

export function readRunRequest(type: MediaType, body: JsonRecord): { details: ItemDetails; count: number } {
  const { model, typedPrompt, privacy, others } = KEYS[type];
  const unsupportedFields = Object.keys(body).filter(
    (key) => !['prompt', model, typedPrompt, privacy, ...others].includes(key),
  );
  if (unsupportedFields.length > 0) throw new Refusal(400, `This is no body of a ${type} run`, { unsupportedFields });
  requireOneOf(body, privacy, PRIVACY_MODES);
  const prompt = requireText(body, 'prompt');
  const details = {
    prompt,
    provider: requireText(body, model),
    title: titleFromPrompt(textOrEmpty(body[typedPrompt]) || prompt),
  };

  if (type === 'image') {
    const counts = Array.from({ length: MAX_IMAGES }, (_, index) => index + 1);
    return { details: { ...details, aspect: readAspect(body.size) }, count: requireOneOf(body, 'numImages', counts) };
  }
  if (type === 'video') {
    requireOneOf(body, 'mode', ['generate']);
    if (typeof (body.duration ?? 0) !== 'number') throw new Refusal(400, '"duration" must be a number');
    return { details, count: 1 };
  }
  const isInstrumental = requireOneOf(body, 'instrumental', [true, false]);
  if (!requireOneOf(body, 'customMode', [true, false])) return { details, count: 1 };
  const custom = { title: requireText(body, 'title'), style: requireText(body, 'style') };
  return { details: { ...details, ...custom, lyrics: isInstrumental ? undefined : prompt }, count: 1 };
}
