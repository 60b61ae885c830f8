import { expect, it } from 'vitest';
import { DEFAULT_USER_CONTROLS } from '@/core/policy/userControls';
import { recordFromKeys } from '@/library/values/records';
import { seededRandom } from '@/testing/unreliableNetwork';
import { buildEffectiveUserControls } from './buildEffectiveUserControls';
import { mergeUserControlsPolicyFromPartition } from './mergeUserControlsPolicyFromPartition';
import { mergeUserControlsPolicySlices } from './mergeUserControlsPolicySlices';
import type { ControlVisibility, GatePolicy, UserControlsPolicy } from './policyTypes';

const SWITCHES = [
  'orvane',
  'sessionEncryption',
  'webGrounding',
  'office365',
  'externalSources',
  'support',
  'supportBugReports',
  'supportFeatureRequests',
  'mcp',
  'tts',
  'externalDataSearch',
] as const;
const ALL_ON = recordFromKeys(SWITCHES, () => true);

const shown = (visibility: ControlVisibility) => ({ visibility });

it('opens everything without a policy, in a record of its own', () => {
  const controls = buildEffectiveUserControls(null, ALL_ON);
  expect(controls).toEqual(DEFAULT_USER_CONTROLS);
  expect(controls.orvane.languages.value).not.toBe(DEFAULT_USER_CONTROLS.orvane.languages.value);
  expect([mergeUserControlsPolicySlices([undefined]), mergeUserControlsPolicyFromPartition({}, [{}], {})]).toEqual([
    null,
    null,
  ]);
});

it.each<[(GatePolicy | undefined)[], string, string]>([
  // base, two groups and user; what holds after the partition merge; and after the stacked merge
  [[undefined, shown('readonly'), shown('hidden')], 'enabled visible', 'enabled'],
  [[undefined, shown('editable'), undefined, shown('hidden')], 'enabled', 'enabled'],
  [[shown('hidden'), { enabled: true }], 'enabled', 'enabled'],
  [[{ enabled: false }, { enabled: true }, { enabled: false }], 'enabled visible editable', ''],
  [[{ enabled: false }, shown('editable')], '', ''],
  [[shown('hidden'), undefined, undefined, shown('editable')], 'enabled visible editable', 'enabled visible editable'],
])('merges the gates %j', (gates, partitioned, stacked) => {
  const slices = gates.map((dataExport) => ({ account: { dataExport } }));
  const holding = (merged: UserControlsPolicy | null) =>
    Object.entries(buildEffectiveUserControls(merged, ALL_ON).account.dataExport)
      .flatMap(([name, holds]) => (holds ? [name] : []))
      .join(' ');
  expect(holding(mergeUserControlsPolicyFromPartition(slices[0], slices.slice(1, 3), slices[3]))).toBe(partitioned);
  expect(holding(mergeUserControlsPolicySlices(slices))).toBe(stacked);
});

it('takes imposed values and grounding sources from the last level that sets any', () => {
  const level = (list: string[]): UserControlsPolicy => ({
    orvane: { languages: { value: list, visibility: 'readonly' } },
    webGrounding: { allowedSourceIds: list },
    settingsTabs: { apiKeys: shown('readonly') },
  });
  const [base, first, last] = [level(['base']), level(['first']), level(['de', 'fr'])];
  const user = { webGrounding: { allowedSourceIds: [], defaultOn: true } };

  for (const merged of [
    mergeUserControlsPolicyFromPartition(base, [first, last, {}], user),
    mergeUserControlsPolicySlices([base, first, last, user]),
  ]) {
    expect(buildEffectiveUserControls(merged, ALL_ON)).toMatchObject({
      orvane: { languages: { visible: true, editable: false, value: ['de', 'fr'] }, mode: { value: 'auto' } },
      webGrounding: { allowedSourceIds: ['de', 'fr'], defaultOn: true },
      settingsTabs: { apiKeys: { enabled: true, visible: true, editable: false } },
    });
  }
});

it('switches nothing on that the instance has off, whatever the policy holds', () => {
  const random = seededRandom(1);
  const pick = (values: unknown[]) => values[Math.floor(random() * values.length)];
  /** A frozen slice in the shape of `model`, with gaps and values of the wrong type at every depth. */
  function generate(model: unknown): unknown {
    if (typeof model !== 'object' || random() < 0.15) return pick([true, true, false, undefined, null, 'yes', [7]]);
    const fields = Object.entries(model ?? {}).map(([key, value]) => [key, generate(value)]);
    return Object.freeze({ ...Object.fromEntries(fields), visibility: pick(['editable', 'readonly', 'hidden', 3]) });
  }

  for (let round = 0; round < 200; round += 1) {
    const on = recordFromKeys(SWITCHES, () => random() < 0.5);
    const levels = [1, 2, 3, 4].map(() => generate(DEFAULT_USER_CONTROLS) as UserControlsPolicy);
    const partitioned = mergeUserControlsPolicyFromPartition(levels[0], levels.slice(1, 3), levels[3]);

    for (const merged of [partitioned, mergeUserControlsPolicySlices(levels)]) {
      const { orvane, sessionEncryption, webGrounding, connectedServices, support, capabilities } =
        buildEffectiveUserControls(merged, on);
      const capped: [boolean, { enabled?: boolean; visible?: boolean; editable?: boolean }][] = [
        [on.orvane, orvane.mode],
        [on.orvane, orvane.regions],
        [on.sessionEncryption, sessionEncryption],
        [on.webGrounding, webGrounding],
        [on.office365, connectedServices.office365],
        [on.externalSources, connectedServices.externalSources],
        [on.support && on.supportBugReports, support.bugReports],
        [on.support && on.supportFeatureRequests, support.featureRequests],
        ...(['mcp', 'tts', 'externalDataSearch', 'webGrounding', 'sessionEncryption'] as const).map(
          (name): (typeof capped)[number] => [on[name], { enabled: capabilities[name] }],
        ),
      ];
      const opened = capped.filter(([cap, gate]) => !cap && (gate.enabled || gate.visible || gate.editable));
      expect(opened, `round ${round}`).toEqual([]);
    }
  }
});
