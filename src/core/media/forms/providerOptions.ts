import { firstIdText } from '@/core/media/mediaTypes';
import { asList, isRecord, type UnknownRecord } from '@/core/values/narrow';

/** A provider or model that the portal offers. Without `enabled` it counts as enabled. */
export type MediaProviderOption = UnknownRecord & { id: string; name: string; enabled?: boolean };

function toProviderOption(entry: unknown): MediaProviderOption | [] {
  if (!isRecord(entry)) {
    const text = firstIdText(entry);
    return text ? { id: text, name: text } : [];
  }
  const id = firstIdText(entry.id, entry.value, entry.model, entry.provider, entry.name) || 'unknown';
  return { ...entry, id, name: firstIdText(entry.name, entry.label) || id, enabled: entry.enabled !== false };
}

export function normalizeMediaProviderOptions(answer: unknown): MediaProviderOption[] {
  const list = isRecord(answer) ? answer.providers || answer.models || answer.data || answer.options : answer;
  return asList(list).flatMap(toProviderOption);
}
