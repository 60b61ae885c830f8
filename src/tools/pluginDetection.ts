import { requestPluginDetection } from '@/api/services/plugins';
import { detectPluginsForMessage as detectWithLocalRules } from '@/core/tools/detectPluginsForMessage';
import type { DetectedPlugin } from '@/core/tools/types';
import { withTimeLimit } from '@/platform/wait';

/** A send waits for the detection, so a slow portal must not hold it up. */
const DETECTION_TIME_LIMIT_MS = 2000;

/** Asks the portal; on any failure, and when it takes too long, the local rules answer. Never fails. */
export async function detectPluginsWithReasons(
  message: string,
  availablePluginIds: readonly string[],
): Promise<DetectedPlugin[]> {
  const text = message.trim();
  if (!text) return [];
  try {
    return await withTimeLimit(DETECTION_TIME_LIMIT_MS, (signal) =>
      requestPluginDetection(text, availablePluginIds, signal),
    );
  } catch {
    return detectWithLocalRules(text, { availablePluginIds });
  }
}

export async function detectPluginsForMessage(
  message: string,
  availablePluginIds: readonly string[],
): Promise<string[]> {
  return (await detectPluginsWithReasons(message, availablePluginIds)).map(({ id }) => id);
}
