import {
  DEFAULT_USER_CONTROLS,
  type ControlledField,
  type UserControlGate,
  type UserControls,
} from '@/core/policy/userControls';
import { asText, textsIn } from '@/core/values/narrow';
import { asBoolean, recordFromKeys, type Maybe } from '@/library/values/records';
import { asVisibility, mergeBooleanOverride } from './combineValues';
import { entryNames } from './controlSections';
import type { FieldPolicy, GatePolicy, UserControlsPolicy, VisibilityPolicy } from './policyTypes';

/** What the instance offers. A switch that is absent is off. */
export type InstanceSwitches = {
  orvane?: boolean;
  sessionEncryption?: boolean;
  webGrounding?: boolean;
  office365?: boolean;
  externalSources?: boolean;
  support?: boolean;
  supportBugReports?: boolean;
  supportFeatureRequests?: boolean;
  mcp?: boolean;
  tts?: boolean;
  externalDataSearch?: boolean;
};

function access(isOn: boolean, policy: Maybe<VisibilityPolicy>): Pick<UserControlGate, 'visible' | 'editable'> {
  const visibility = asVisibility(policy?.visibility) ?? 'editable';
  return { visible: isOn && visibility !== 'hidden', editable: isOn && visibility === 'editable' };
}

/** Two features can be enabled by their gate or by a capability; the more permissive of both counts. */
function gate(cap: boolean | undefined, policy: Maybe<GatePolicy>, capability?: boolean): UserControlGate {
  const enabled = mergeBooleanOverride(cap, undefined, [policy?.enabled, capability]);
  return { enabled, ...access(enabled, policy) };
}

function tabGate(policy: Maybe<VisibilityPolicy>): UserControlGate {
  const { visible, editable } = access(true, policy);
  return { enabled: visible, visible, editable };
}

function buildOrvane(isOn: boolean, policy: UserControlsPolicy['orvane']): UserControls['orvane'] {
  const { mode, patterns, languages, regions } = policy ?? {};
  const defaults = DEFAULT_USER_CONTROLS.orvane;
  const field = <Value>(entry: Maybe<FieldPolicy<unknown>>, value: Value): ControlledField<Value> => ({
    ...access(isOn, entry),
    value,
  });
  // The list is a copy either way, so no caller can change the shared default.
  const listField = (entry: Maybe<FieldPolicy<unknown>>, fallback: readonly string[]) =>
    field(entry, textsIn(Array.isArray(entry?.value) ? entry.value : fallback));
  return {
    mode: field(mode, asText(mode?.value) ?? defaults.mode.value),
    patterns: field(patterns, asBoolean(patterns?.value) ?? defaults.patterns.value),
    languages: listField(languages, defaults.languages.value),
    regions: listField(regions, defaults.regions.value),
  };
}

/** Turns a merged slice into the complete record that the public configuration carries. */
export function buildEffectiveUserControls(
  merged: Maybe<UserControlsPolicy>,
  switches: Maybe<InstanceSwitches>,
): UserControls {
  const policy = merged ?? {};
  const instance = switches ?? {};
  const { capabilities, connectedServices, support, account } = policy;
  const sessionEncryption = gate(instance.sessionEncryption, policy.sessionEncryption, capabilities?.sessionEncryption);
  const webGrounding = gate(instance.webGrounding, policy.webGrounding, capabilities?.webGrounding);

  return {
    orvane: buildOrvane(instance.orvane === true, policy.orvane),
    sessionEncryption,
    webGrounding: {
      ...webGrounding,
      defaultOn: policy.webGrounding?.defaultOn === true,
      allowedSourceIds: textsIn(policy.webGrounding?.allowedSourceIds),
    },
    workerModel: access(true, policy.workerModel),
    settingsTabs: recordFromKeys(entryNames('settingsTabs'), (tab) => tabGate(policy.settingsTabs?.[tab])),
    connectedServices: {
      nextcloudUser: gate(true, connectedServices?.nextcloudUser),
      office365: gate(instance.office365, connectedServices?.office365),
      imap: gate(true, connectedServices?.imap),
      externalSources: gate(instance.externalSources, connectedServices?.externalSources),
    },
    support: {
      bugReports: gate(instance.support && instance.supportBugReports, support?.bugReports),
      featureRequests: gate(instance.support && instance.supportFeatureRequests, support?.featureRequests),
    },
    account: { selfDeletion: gate(true, account?.selfDeletion), dataExport: gate(true, account?.dataExport) },
    storage: { bulkDelete: gate(true, policy.storage?.bulkDelete) },
    preferences: { communications: gate(true, policy.preferences?.communications) },
    capabilities: {
      mcp: mergeBooleanOverride(instance.mcp, capabilities?.mcp),
      tts: mergeBooleanOverride(instance.tts, capabilities?.tts),
      externalDataSearch: mergeBooleanOverride(instance.externalDataSearch, capabilities?.externalDataSearch),
      webGrounding: webGrounding.enabled,
      sessionEncryption: sessionEncryption.enabled,
    },
  };
}
