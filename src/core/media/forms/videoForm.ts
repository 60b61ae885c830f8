import { finiteNumber, type UnknownRecord } from '@/core/values/narrow';
import { readPrompts, withoutUndefined, type StudioPromptInput } from './promptInput';
import { keepOrFirst } from './studioOptions';
import { QUALITY_MODE_MODEL, videoModelParams } from './videoModelParams';

export const DEFAULT_VIDEO_MODEL = 'veo_3_1_fast';

export type VideoStudioForm = {
  model: string;
  /** Seconds, as the chip's value. */
  duration?: string;
  resolution?: string;
  aspectRatio?: string;
  qualityMode?: string;
  sound: boolean;
  startImageUrl?: string;
  endImageUrl?: string;
};

export type FrameField = 'startImageUrl' | 'endImageUrl';

export function applyVideoModelChange(form: VideoStudioForm, model: string): VideoStudioForm {
  const params = videoModelParams(model);
  return {
    model,
    duration: keepOrFirst(params.durations, form.duration),
    resolution: keepOrFirst(params.resolutions, form.resolution),
    aspectRatio: keepOrFirst(params.aspectRatios, form.aspectRatio),
    qualityMode: keepOrFirst(params.qualityModes, form.qualityMode),
    sound: params.soundSupport !== 'none' && form.sound,
    startImageUrl: params.frameImages === 'none' ? undefined : form.startImageUrl,
    endImageUrl: params.frameImages === 'start-end' ? form.endImageUrl : undefined,
  };
}

export function defaultVideoForm(model = DEFAULT_VIDEO_MODEL): VideoStudioForm {
  return applyVideoModelChange({ model, aspectRatio: '16:9', sound: false }, model);
}

export function resolveVideoBodyModel({ model, startImageUrl }: VideoStudioForm): string {
  return model === 'wan_2_7_t2v' && startImageUrl ? 'wan_2_7_i2v' : model;
}

export function buildVideoRunBody(form: VideoStudioForm, input: StudioPromptInput): UnknownRecord {
  const { resolutions, aspectRatios, soundSupport, frameImages } = videoModelParams(form.model);
  const { typed, enhanced, effective } = readPrompts(input);
  const qualityMode = form.qualityMode === 'pro' ? 'pro' : 'std';
  return withoutUndefined({
    prompt: effective,
    model: resolveVideoBodyModel(form),
    mode: 'generate',
    user_prompt: typed,
    // The portal reads this key in snake case for videos only.
    privacy_mode: input.privacyMode,
    duration: form.duration ? (finiteNumber(Number(form.duration)) ?? form.duration) : undefined,
    qualityMode: form.model === QUALITY_MODE_MODEL ? qualityMode : undefined,
    resolution: resolutions.length > 0 ? form.resolution : undefined,
    aspectRatio: aspectRatios.length > 0 ? form.aspectRatio : undefined,
    ...(soundSupport !== 'none' && { [soundSupport]: form.sound }),
    startImageUrl: frameImages === 'none' ? undefined : form.startImageUrl,
    endImageUrl: frameImages === 'start-end' ? form.endImageUrl : undefined,
    enhanced_prompt: enhanced,
  });
}
