import { asRecord, isNonEmptyList, textsIn, type UnknownRecord } from '@/core/values/narrow';
import { presentRecords, recordFromKeys, unlessEmpty, withoutUnset } from '@/library/values/records';
import { asVisibility, mergeVisibilityMostOpen, overrideBoolean, partOf, type Partition } from './combineValues';
import { entryNames, GATE_SECTIONS } from './controlSections';
import type { GatePolicy, UserControlsPolicy, VisibilityPolicy } from './policyTypes';

/** One section or entry, as the base, each group and the user have it. */
type Levels = Partition<UnknownRecord>;

const valuesAt = (levels: Levels, key: string) => partOf(levels, (record) => record[key]);

const levelsAt = (levels: Levels, key: string): Levels => partOf(levels, (record) => asRecord(record[key]));

/** An entry that no level has stays absent. */
function mergeIfPresent<Entry>(levels: Levels, key: string, merge: (entry: Levels) => Entry): Entry | undefined {
  const entry = levelsAt(levels, key);
  return presentRecords(entry.flat()).length > 0 ? merge(entry) : undefined;
}

function mergeEntries<Entry>(section: Levels, names: readonly string[], merge: (entry: Levels) => Entry) {
  return withoutUnset(recordFromKeys(names, (name) => mergeIfPresent(section, name, merge)));
}

function mergeVisibility(entry: Levels): VisibilityPolicy {
  const [base, groups, user] = partOf(entry, ({ visibility }) => asVisibility(visibility));
  const ofGroups = groups.some(Boolean) ? mergeVisibilityMostOpen(groups) : undefined;
  return { visibility: user ?? ofGroups ?? base ?? 'editable' };
}

function mergeGate(entry: Levels): GatePolicy {
  return withoutUnset({ enabled: overrideBoolean(...valuesAt(entry, 'enabled')), ...mergeVisibility(entry) });
}

/** Imposed values can't be combined, so among the groups the last one that sets a value decides. */
function mergeField(entry: Levels) {
  const [base, groups, user] = valuesAt(entry, 'value');
  const value = [base, ...groups, user].reduce((earlier, later) => later ?? earlier);
  return withoutUnset({ value, ...mergeVisibility(entry) });
}

function mergeWebGrounding(entry: Levels): UserControlsPolicy['webGrounding'] {
  const [base, groups, user] = valuesAt(entry, 'allowedSourceIds');
  const sourceIds = [...groups, user].filter(isNonEmptyList).at(-1) ?? base;
  return withoutUnset({
    ...mergeGate(entry),
    defaultOn: overrideBoolean(...valuesAt(entry, 'defaultOn')),
    allowedSourceIds: Array.isArray(sourceIds) ? textsIn(sourceIds) : undefined,
  });
}

function mergeCapabilities(section: Levels) {
  return withoutUnset(
    recordFromKeys(entryNames('capabilities'), (name) => overrideBoolean(...valuesAt(section, name))),
  );
}

/** The partition merge: the user overrides, the groups combine to their most open setting, the base fills the rest. */
export function mergeUserControlsPolicyFromPartition(
  ...levels: Partition<UserControlsPolicy>
): UserControlsPolicy | null {
  const mergeSection = (
    section: 'settingsTabs' | (typeof GATE_SECTIONS)[number],
    merge: (entry: Levels) => GatePolicy,
  ) => unlessEmpty(mergeEntries(levelsAt(levels, section), entryNames(section), merge));

  const sections = withoutUnset<UserControlsPolicy>({
    orvane: mergeIfPresent(levels, 'orvane', (orvane) => mergeEntries(orvane, entryNames('orvane'), mergeField)),
    sessionEncryption: mergeIfPresent(levels, 'sessionEncryption', mergeGate),
    webGrounding: mergeIfPresent(levels, 'webGrounding', mergeWebGrounding),
    workerModel: mergeIfPresent(levels, 'workerModel', mergeVisibility),
    settingsTabs: mergeSection('settingsTabs', mergeVisibility),
    ...recordFromKeys(GATE_SECTIONS, (section) => mergeSection(section, mergeGate)),
    capabilities: unlessEmpty(mergeCapabilities(levelsAt(levels, 'capabilities'))),
  });
  return unlessEmpty(sections) ? { version: 1, ...sections } : null;
}
