import { asRecord, asText, isRecord, nonBlankText, recordsIn } from '@/core/values/narrow';
import type { DetectedPlugin, PluginCatalogEntry } from './types';

function idAsText(id: unknown): string {
  return typeof id === 'number' || typeof id === 'boolean' ? String(id) : (asText(id) ?? '');
}

/** The portal answers with a bare list or with `{ plugins }`; anything else is an empty catalog. */
export function readPluginCatalog(answer: unknown): PluginCatalogEntry[] {
  return recordsIn(isRecord(answer) ? answer.plugins : answer).map((entry) => ({
    ...entry,
    id: idAsText(entry.id),
    name: asText(entry.name),
    description: asText(entry.description),
    category: asText(entry.category),
    icon: asText(entry.icon),
  }));
}

export function getInstalledPluginIds(catalog: readonly { id?: unknown; isInstalled?: boolean }[]): string[] {
  return catalog
    .filter((entry) => entry.isInstalled !== false)
    .map((entry) => idAsText(entry.id).trim())
    .filter(Boolean);
}

/** The proposals of the portal's detection as they come, or nothing for an answer that can't be read. */
export function readDetectedPlugins(answer: unknown): DetectedPlugin[] | undefined {
  if (!isRecord(answer)) return undefined;
  const proposals = answer.detectedPlugins ?? [];
  if (!Array.isArray(proposals)) return undefined;
  return proposals
    .map(asRecord)
    .map((proposal) => ({
      id: idAsText(proposal?.id),
      reason: nonBlankText(proposal?.reason) ?? 'Detected for this message',
    }))
    .filter((proposal) => proposal.id !== '');
}
