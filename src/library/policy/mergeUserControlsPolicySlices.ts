import { asRecord, isNonEmptyList, textsIn, type UnknownRecord } from '@/core/values/narrow';
import { presentRecords, recordFromKeys, unlessEmpty, withoutUnset } from '@/library/values/records';
import { mergeShallowRecord, type Slices } from './combineValues';
import { entryNames, GATE_SECTIONS } from './controlSections';
import type { UserControlsPolicy } from './policyTypes';

const partsOf = (records: UnknownRecord[], key: string) =>
  presentRecords(records.map((record) => asRecord(record[key])));

const mergePart = (records: UnknownRecord[], key: string) => mergeShallowRecord(partsOf(records, key));

/** A section comes with all of its entries or not at all. */
function mergeSection(levels: UnknownRecord[], section: 'orvane' | 'settingsTabs' | (typeof GATE_SECTIONS)[number]) {
  const entries = recordFromKeys<string, object>(entryNames(section), (name) =>
    mergePart(partsOf(levels, section), name),
  );
  return Object.values(entries).some(unlessEmpty) ? entries : undefined;
}

/** An empty list of sources doesn't replace an earlier level's. */
function mergeWebGrounding(levels: UnknownRecord[]) {
  const lists = partsOf(levels, 'webGrounding').map(({ allowedSourceIds }) => textsIn(allowedSourceIds));
  const allowedSourceIds = lists.filter(isNonEmptyList).at(-1);
  return unlessEmpty({ ...mergePart(levels, 'webGrounding'), ...(allowedSourceIds && { allowedSourceIds }) });
}

/** The stacked merge: each level overrides the earlier ones key by key, and so can reopen what they closed. */
export function mergeUserControlsPolicySlices(slices: Slices<UserControlsPolicy>): UserControlsPolicy | null {
  const levels: UnknownRecord[] = presentRecords(slices);
  if (levels.length === 0) return null;
  return withoutUnset<UserControlsPolicy>({
    version: 1,
    orvane: mergeSection(levels, 'orvane'),
    sessionEncryption: unlessEmpty(mergePart(levels, 'sessionEncryption')),
    webGrounding: mergeWebGrounding(levels),
    workerModel: unlessEmpty(mergePart(levels, 'workerModel')),
    settingsTabs: mergeSection(levels, 'settingsTabs'),
    ...recordFromKeys(GATE_SECTIONS, (section) => mergeSection(levels, section)),
    capabilities: unlessEmpty(mergePart(levels, 'capabilities')),
  });
}
