import { findVideoModel } from '@/core/media/catalogs/videoModels';

export type VideoOperation = {
  mode: 'generate' | 'extend' | 'modify';
  ctaLabel: string;
  helperText: string;
  blocked: boolean;
  suggestedModelId?: string;
  /** The user still has to choose between extending and modifying. */
  ambiguous: boolean;
};

type Mode = VideoOperation['mode'];

const MODES = {
  generate: {
    ctaLabel: 'Generate video',
    hint: 'The image will be used as a starting frame.',
    refusal: "This model doesn't support image-to-video. Switch to a compatible model.",
    substitute: 'wan_2_7_i2v',
  },
  extend: {
    ctaLabel: 'Extend video',
    hint: 'The uploaded video will be continued.',
    refusal: "This model doesn't support video extension.",
    substitute: 'veo_3_1_fast',
  },
  modify: {
    ctaLabel: 'Modify video',
    hint: 'Describe the changes to apply to the video.',
    refusal: "This model doesn't support video modification.",
    substitute: 'runway_aleph',
  },
};

const VARIANT_ENDINGS = ['_fast', '_quality', '_turbo', '_pro', '_standard', '_flash', '_480p', '_720p'];

function operation(mode: Mode, isSupported: boolean): VideoOperation {
  const { ctaLabel, hint, refusal, substitute } = MODES[mode];
  const outcome = isSupported ? { helperText: hint } : { helperText: refusal, suggestedModelId: substitute };
  return { mode, ctaLabel, blocked: !isSupported, ambiguous: false, ...outcome };
}

export function resolveVideoOperation(
  modelId: string,
  attachments: { kind: 'image' | 'video' }[],
  intent: Mode | 'auto' = 'auto',
): VideoOperation {
  const capabilities = findVideoModel(modelId)?.capabilities ?? ['generate'];
  const can = (mode: Mode) => capabilities.includes(mode);

  if (attachments.length === 0) return { ...operation('generate', true), helperText: '' };
  if (!attachments.some(({ kind }) => kind === 'video')) return operation('generate', can('generate'));
  if (intent === 'extend' || intent === 'modify') return operation(intent, can(intent));
  if (can('extend') && can('modify')) return { ...operation('extend', true), helperText: '', ambiguous: true };
  if (can('extend') || can('modify')) return operation(can('extend') ? 'extend' : 'modify', true);
  return { ...operation('extend', false), helperText: "This model doesn't support extend or modify operations." };
}

/** The family that a model's variants share. */
export function getBaseVideoModelId(modelId: string): string {
  const family = /^(seedance|wan)_|^(sora)(_turbo)?$/.exec(modelId);
  return (
    family?.[1] ??
    family?.[2] ??
    VARIANT_ENDINGS.reduce((id, ending) => (id.endsWith(ending) ? id.slice(0, -ending.length) : id), modelId)
  );
}
