import { normalizeDialogFolders } from '@/core/conversations/list/folders';
import { stripBackendOnlySettingsFields } from '@/core/conversations/list/settingsWriters';
import { mapPinnedItemsForList } from '@/core/conversations/list/storedPins';
import type { PinnedItem } from '@/core/conversations/types';
import { ORVANE_REGIONS } from '@/core/preferences/orvanePatterns';
import { normalizePrimingEntries } from '@/core/preferences/primingEntries';
import type { SettingsDocument } from '@/core/settings/types';
import { resolveToolAccessFromSettings } from '@/core/tools/toolAccess';
import { asList, asRecord, isRecord, recordsIn } from '@/core/values/narrow';

/** The stored list's entries as this app reads them. One that it doesn't know is undefined. */
const readEach = (stored: unknown, read: (list: unknown[]) => unknown[]) =>
  asList(stored).map((entry) => read([entry])[0]);

/** How this app reads the settings that it saves anew and that may hold more than it knows. */
const readSettings = (stored: SettingsDocument) => ({
  dialogFolders: readEach(stored.dialogFolders, normalizeDialogFolders),
  agentFolders: readEach(stored.agentFolders, normalizeDialogFolders),
  // The writers number all pins anew, also one that had no order.
  pinnedItems: readEach(stored.pinnedItems, ([pin]) => mapPinnedItemsForList([{ ...asRecord(pin), order: 0 }])),
  primingData: readEach(stored.primingData, normalizePrimingEntries),
  orvaneRegions: readEach(stored.orvaneRegions, (codes) => ORVANE_REGIONS.filter((code) => codes.includes(code))),
  toolAccess: resolveToolAccessFromSettings(stored),
});

const isSameEntry = (one: unknown, other: unknown) =>
  isRecord(one) && isRecord(other) ? one.id === other.id && one.type === other.type : one === other;

/** Returns `stored` with the changes between what was `read` of it and `changed`. */
function merge(stored: unknown, read: unknown, changed: unknown): unknown {
  if (changed === stored || changed === read) return stored;
  if (isRecord(stored) && isRecord(changed)) {
    const fields = Object.entries(changed).map(([key, value]) => [
      key,
      merge(stored[key], asRecord(read)?.[key], value),
    ]);
    return { ...stored, ...Object.fromEntries(fields) };
  }
  // A list that wasn't read entry by entry is replaced.
  if (!Array.isArray(stored) || !Array.isArray(read) || stored.length !== read.length) return changed;
  const added = [...asList(changed)];
  const kept = stored.flatMap((entry, index) => {
    if (read[index] === undefined) return [entry];
    const place = added.findIndex((other) => isSameEntry(other, read[index]));
    return place < 0 ? [] : [merge(entry, read[index], added.splice(place, 1)[0])];
  });
  return [...kept, ...added];
}

/**
 * A newer portal keeps more in the settings than this app reads, and a save replaces them whole. What `changed` lacks
 * only because the app didn't read it is therefore put back.
 */
export function keepUnknownSettings(stored: SettingsDocument, changed: SettingsDocument): SettingsDocument {
  const kept = merge(stripBackendOnlySettingsFields(stored), readSettings(stored), changed) as SettingsDocument;
  if (kept.pinnedItems === stored.pinnedItems) return kept;
  const pins = recordsIn(kept.pinnedItems).map((pin, order) => ({ ...pin, order }));
  return { ...kept, pinnedItems: pins as PinnedItem[] };
}
