import { findVideoModel, VIDEO_MODELS } from '@/core/media/catalogs/videoModels';
import { videoConstraintsFor } from '@/core/media/constraints/getConstraints';
import { toStudioOptions, type StudioOption } from './studioOptions';

/** The one model that takes a quality mode in place of resolution and aspect ratio. */
export const QUALITY_MODE_MODEL = 'kling_3_0';

const SOUND_AS_GENERATE_AUDIO = ['seedance_1_5_pro', 'seedance_2', 'seedance_2_fast'];
const SOUND_AS_SOUND = ['kling_3_0', 'kling_2_6'];
const START_AND_END_FRAME = ['kling_3_0', 'seedance_1_5_pro', 'seedance_2', 'seedance_2_fast'];
const START_FRAME_ONLY = [
  'veo_3_1_fast',
  'veo_3_1_quality',
  'kling_2_6',
  'kling_2_1',
  'kling_2_1_pro',
  'kling_2_1_standard',
  'seedance_1_0',
  'wan_2_7_t2v',
  'runway_gen4',
  'runway_gen4_turbo',
];

export type VideoModelParams = {
  durations: StudioOption[];
  resolutions: StudioOption[];
  aspectRatios: StudioOption[];
  qualityModes: StudioOption[];
  /** The body key under which the model takes the sound switch. */
  soundSupport: 'generateAudio' | 'sound' | 'none';
  frameImages: 'start-end' | 'start' | 'none';
};

function soundSupportOf(model: string): VideoModelParams['soundSupport'] {
  if (SOUND_AS_GENERATE_AUDIO.includes(model)) return 'generateAudio';
  return SOUND_AS_SOUND.includes(model) ? 'sound' : 'none';
}

function frameImagesOf(model: string): VideoModelParams['frameImages'] {
  if (START_AND_END_FRAME.includes(model)) return 'start-end';
  return START_FRAME_ONLY.includes(model) ? 'start' : 'none';
}

/**
 * Durations and quality modes come from the constraint tables, resolutions and aspect ratios from the catalog. The two
 * list different values on purpose.
 */
export function videoModelParams(model: string): VideoModelParams {
  const constraints = videoConstraintsFor(model);
  const entry = findVideoModel(model);
  const hasQualityModes = model === QUALITY_MODE_MODEL;
  const qualityModes = (hasQualityModes && constraints?.qualities) || [];
  return {
    durations: (constraints?.durations ?? []).map((seconds) => ({ value: String(seconds), label: `${seconds}s` })),
    resolutions: toStudioOptions(entry?.supportedResolutions),
    aspectRatios: hasQualityModes ? [] : toStudioOptions(entry?.supportedAspectRatios),
    qualityModes: qualityModes.map((value) => ({ value, label: value === 'pro' ? 'Pro (1080p)' : 'Standard (720p)' })),
    soundSupport: soundSupportOf(model),
    frameImages: frameImagesOf(model),
  };
}

/** Of two models with one name only the first is offered; `resolveVideoBodyModel` reaches its twin. */
export function videoModelOptions() {
  return VIDEO_MODELS.filter(
    ({ id, capabilities }) => capabilities.includes('generate') && !videoConstraintsFor(id)?.disabled,
  )
    .filter(({ name }, index, usable) => usable.findIndex((other) => other.name === name) === index)
    .map(({ id, name, provider }) => ({ value: id, label: name, provider }));
}
