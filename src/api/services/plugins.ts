import { apiRequest, sendJson } from '@/api/client/apiRequest';
import { readDetectedPlugins, readPluginCatalog } from '@/core/tools/pluginCatalog';
import type { DetectedPlugin, PluginCatalogEntry } from '@/core/tools/types';

export async function fetchPluginsCatalog(): Promise<PluginCatalogEntry[]> {
  return readPluginCatalog(await apiRequest('/api/plugins'));
}

export async function requestPluginDetection(
  message: string,
  availablePlugins: readonly string[],
  signal?: AbortSignal,
): Promise<DetectedPlugin[]> {
  const answer = await sendJson('POST', '/api/plugins/detect', { message, availablePlugins }, { signal });
  const detected = readDetectedPlugins(answer);
  if (!detected) throw new Error('Server did not return the detected plugins');
  return detected;
}
