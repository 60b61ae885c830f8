import type { ConstraintRecord, MusicConstraints, VideoConstraints } from './constraintTypes';
import { imageConstraintsData } from './imageConstraintsData';
import { musicConstraintsData } from './musicConstraintsData';
import { videoConstraintsData } from './videoConstraintsData';

function lookUp<T>(records: Readonly<Record<string, T>>, id: string): T | null {
  return (Object.hasOwn(records, id) && records[id]) || null;
}

export function videoConstraintsFor(modelId: string): VideoConstraints | null {
  return lookUp(videoConstraintsData.models, modelId);
}

export function musicModelConstraints(modelId: string): MusicConstraints | null {
  return lookUp(musicConstraintsData.models, modelId);
}

export function getConstraints(mediaType: string, modelId: string): ConstraintRecord | null {
  if (mediaType === 'image') return lookUp(imageConstraintsData.providers, modelId);
  if (mediaType === 'video') return videoConstraintsFor(modelId);
  return mediaType === 'music' ? musicModelConstraints(modelId) : null;
}
