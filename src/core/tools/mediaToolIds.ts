import type { SettingsDocument } from '@/core/settings/types';
import { asList } from '@/core/values/narrow';

/** Which of the optional media tools are admitted. */
export type MediaGenerationFlags = { videoEnabled?: boolean; musicEnabled?: boolean; threeDEnabled?: boolean };

export const DEFAULT_MEDIA_GENERATION_TOOL_IDS: readonly string[] = ['generate_image'];

export const OPTIONAL_DEFAULT_MEDIA_TOOL_IDS = {
  video: 'generate_video',
  music: 'generate_music',
  threeD: 'generate_3d',
} as const;

function admittedToolIds({ videoEnabled, musicEnabled, threeDEnabled }: MediaGenerationFlags): string[] {
  const ids = [...DEFAULT_MEDIA_GENERATION_TOOL_IDS];
  if (videoEnabled) ids.push(OPTIONAL_DEFAULT_MEDIA_TOOL_IDS.video);
  if (musicEnabled) ids.push(OPTIONAL_DEFAULT_MEDIA_TOOL_IDS.music);
  if (threeDEnabled) ids.push(OPTIONAL_DEFAULT_MEDIA_TOOL_IDS.threeD);
  return ids;
}

/** 3D is never on by default. */
export function resolveDefaultMediaGenerationToolIds(enabled = true, flags: MediaGenerationFlags = {}): string[] {
  return enabled ? admittedToolIds({ ...flags, threeDEnabled: false }) : [];
}

export function normalizeMediaGenerationToolIds(
  list: unknown,
  enabled = true,
  flags: MediaGenerationFlags = {},
): string[] {
  if (!enabled) return [];
  const admitted = admittedToolIds(flags);
  return [...new Set(asList(list))].filter((id): id is string => typeof id === 'string' && admitted.includes(id));
}

/** A stored empty list is a choice: no tools. */
export function resolveUserDefaultMediaGenerationTools(
  settings: SettingsDocument | null | undefined,
  enabled = true,
  flags: MediaGenerationFlags = {},
): string[] {
  const stored = settings?.defaultMediaGenerationTools;
  return Array.isArray(stored)
    ? normalizeMediaGenerationToolIds(stored, enabled, flags)
    : resolveDefaultMediaGenerationToolIds(enabled, flags);
}
