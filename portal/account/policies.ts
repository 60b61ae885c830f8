import type { Faults } from '../control/Faults.ts';
import type { JsonRecord } from '../values.ts';

/** A complete `userControls` record in which nothing is editable. */
function userControls(visible: boolean): JsonRecord {
  const gate = { enabled: visible, visible, editable: false };
  const gates = (...names: string[]) => Object.fromEntries(names.map((name) => [name, gate]));
  const field = (value: unknown) => ({ visible, editable: false, value });
  const capabilities = ['mcp', 'tts', 'externalDataSearch', 'webGrounding', 'sessionEncryption'];
  // These four have no read-only form: their screens look at `enabled`.
  const switchedOff = (...names: string[]) =>
    Object.fromEntries(names.map((name) => [name, { ...gate, enabled: false }]));
  return {
    orvane: {
      mode: field('auto'),
      patterns: field(false),
      languages: field(['de', 'fr']),
      regions: field(['GLOBAL', 'JP']),
    },
    sessionEncryption: gate,
    webGrounding: { ...gate, defaultOn: false, allowedSourceIds: [] },
    workerModel: { visible, editable: false },
    settingsTabs: gates('apiKeys', 'connectedServices', 'support', 'sharedContent'),
    connectedServices: gates('nextcloudUser', 'office365', 'imap', 'externalSources'),
    support: switchedOff('bugReports', 'featureRequests'),
    account: switchedOff('selfDeletion', 'dataExport'),
    storage: gates('bulkDelete'),
    preferences: gates('communications'),
    capabilities: Object.fromEntries(capabilities.map((name) => [name, visible])),
  };
}

/** What the policy that is switched on adds to the public configuration. */
export function policyFields(faults: Faults): JsonRecord {
  if (faults.isOn('policy-hides-all')) return { userControls: userControls(false) };
  return faults.isOn('policy-locks-all') ? { userControls: userControls(true) } : {};
}
