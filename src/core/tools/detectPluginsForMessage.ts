import { DETECTION_PLUGIN_ALIASES, getAutoDetectTriggers, type AutoDetectTrigger } from './autoDetectTriggers';
import { normalizeForDetection } from './liveWebResearch';
import { LOCAL_PRIVACY_BLOCKED_PLUGIN_IDS, isInternetAccessAllowedForPrivacy } from './privacyFilters';
import type { DetectedPlugin } from './types';

export type PluginDetectionOptions = {
  /** Without any ids, detection is not restricted. */
  availablePluginIds?: Iterable<string>;
  maxMatches?: number;
  privacyLevel?: string;
};

const DEFAULT_MAX_MATCHES = 6;

function resolveAvailableId(pluginId: string, available: ReadonlySet<string>): string | undefined {
  if (available.size === 0) return pluginId;
  return [pluginId, ...(DETECTION_PLUGIN_ALIASES[pluginId] ?? [])].find((id) => available.has(id));
}

function findReason(trigger: AutoDetectTrigger, text: string): string | undefined {
  const keyword = trigger.keywords.find((candidate) => text.includes(candidate));
  if (keyword) return `Matched keyword "${keyword}"`;
  const pattern = trigger.patterns.find((candidate) => candidate.test(text));
  return pattern && `Matched pattern "${pattern.source}"`;
}

/** The local keyword rules, which stand in when the portal's own detection doesn't answer. */
export function detectPluginsForMessage(message: unknown, options: PluginDetectionOptions = {}): DetectedPlugin[] {
  if (typeof message !== 'string') return [];
  const text = normalizeForDetection(message);
  const available = new Set(options.availablePluginIds);
  const cap = Math.max(1, options.maxMatches || DEFAULT_MAX_MATCHES);
  const webAllowed = isInternetAccessAllowedForPrivacy(options.privacyLevel);

  return getAutoDetectTriggers()
    .filter((trigger) => webAllowed || !LOCAL_PRIVACY_BLOCKED_PLUGIN_IDS.has(trigger.pluginId))
    .sort((a, b) => b.priority - a.priority)
    .flatMap((trigger) => {
      const id = resolveAvailableId(trigger.pluginId, available);
      const reason = id && findReason(trigger, text);
      return id && reason ? [{ id, reason }] : [];
    })
    .slice(0, cap);
}
