import { WEB_IMPLIED_PLUGIN_IDS } from './pluginIds';
import type { DetectedPlugin } from './types';

const LABEL_KEYS = new Map(
  Object.entries({
    image: 'image',
    'image-generation': 'image',
    music: 'music',
    'music-generation': 'music',
    video: 'video',
    'video-generation': 'video',
    email: 'email',
    durererad: 'durererad',
    'python-calculator': 'calculator',
  } as const),
);

export function autoDetectChipLabelKey(pluginId: string) {
  return LABEL_KEYS.get(pluginId);
}

/** The detected plugins that went out with a request. The web tools are on by default, so they are no news. */
export function autoDetectChipPluginIds(request: {
  plugins?: readonly string[];
  autoDetectedPlugins?: readonly DetectedPlugin[];
}): string[] {
  const detectedIds = new Set(request.autoDetectedPlugins?.map(({ id }) => id));
  return [...detectedIds].filter((id) => request.plugins?.includes(id) && !WEB_IMPLIED_PLUGIN_IDS.has(id));
}
