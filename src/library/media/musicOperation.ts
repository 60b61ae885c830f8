import { SUNO_MODELS } from '@/core/media/catalogs/musicModels';

export type MusicOperation = {
  mode: 'generate' | 'extend' | 'lyrics' | 'tools';
  ctaLabel: string;
  helperText: string;
  blocked: boolean;
  suggestedModelId?: string;
};

const TEXTS = {
  generate: { ctaLabel: 'Generate music', helperText: '' },
  extend: { ctaLabel: 'Extend track', helperText: 'Choose a timestamp to continue from.' },
  lyrics: { ctaLabel: 'Generate lyrics', helperText: 'Describe the topic, style, or mood for your lyrics.' },
  tools: { ctaLabel: 'Apply tool', helperText: 'Select a track and the tool to apply.' },
};

export const findMusicModel = (id: string) => SUNO_MODELS.find((model) => model.id === id);

const operation = (mode: MusicOperation['mode']): MusicOperation => ({ mode, ...TEXTS[mode], blocked: false });

export function resolveMusicOperation(
  modelId: string,
  hasSourceTrack: boolean,
  intent: MusicOperation['mode'] | 'auto' = 'auto',
): MusicOperation {
  if (intent === 'lyrics' || intent === 'tools') return operation(intent);
  if (!hasSourceTrack) return operation('generate');
  if (findMusicModel(modelId)?.capabilities.includes('extend')) return operation('extend');
  const helperText = `${modelId} doesn't support extending tracks. Switch to a compatible model.`;
  return { ...operation('extend'), helperText, blocked: true, suggestedModelId: 'suno_v4_5' };
}

export const getBaseMusicModelId = (modelId: string) => (modelId.startsWith('suno_') ? 'suno' : undefined);
