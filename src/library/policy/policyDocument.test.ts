import { expect, it } from 'vitest';
import { collectPolicyLevelsForUser, extractFeatureFlagRestrictions } from './policyLevels';
import type { PolicyStackDocument } from './policyTypes';
import { sanitizePolicyStackDoc } from './sanitizePolicyStackDoc';
import { validatePolicyStackDoc } from './validatePolicyStackDoc';

it('collects the base, the matching groups by path, and the first level of the user', () => {
  const [base, child, parent] = [
    {},
    { group: 'sales/emea' },
    { group: '//Sales', featureFlags: { flags: { tts: false } } },
  ];
  const [nobody, ada] = [{ userId: '' }, { userId: 'ada' }];
  const document = {
    base,
    groupPolicies: [child, { group: 'legal' }, {}, parent],
    userPolicies: [nobody, { userId: 'ADA' }, ada, { userId: 'ada', branding: {} }],
  };
  const levels = collectPolicyLevelsForUser(document, 'ada', ['/SALES/emea', 'sales', '/sales', '']);

  expect(levels).toEqual([base, parent, child, ada]);
  expect(extractFeatureFlagRestrictions(levels)).toEqual([undefined, { tts: false }, undefined, undefined]);
  expect(document.groupPolicies[0]).toBe(child);
  expect(collectPolicyLevelsForUser(document, '', [])).toEqual([base]);
});

const STORED = JSON.stringify({
  revision: 4,
  base: { featureFlags: { version: 1, flags: { constructor: true, tts: false } } },
  groupPolicies: [{ group: '/sales', featureFlags: { flags: { TTS: true } }, branding: { logo: 'x' } }],
  userPolicies: [{ branding: { instanceBanner: { text: 'Hello', colour: 'red' } } }, null],
});

it('reports every unlisted key, level by level', () => {
  const { valid, issues } = validatePolicyStackDoc(JSON.parse(STORED));
  expect(valid).toBe(false);
  expect(issues.map(({ path, flagKey }) => [path, flagKey])).toEqual([
    ['Instance default.featureFlags.flags.constructor', 'constructor'],
    ['Group "/sales".featureFlags.flags.TTS', 'TTS'],
    ['Group "/sales".branding.logo', undefined],
    ['User policy.branding.instanceBanner.colour', undefined],
  ]);
  expect(issues.map(({ message }) => message.replace(' is not supported in policy storage.', '…'))).toEqual([
    'Instance default → Features → constructor (constructor)…',
    'Group "/sales" → Features → TTS (TTS)…',
    'Group "/sales" → Branding → logo (logo)…',
    'User policy → Branding → Login notification → colour…',
  ]);
});

it('strips unlisted flags from a copy, and nothing else', () => {
  const document: PolicyStackDocument = JSON.parse(STORED);
  expect(sanitizePolicyStackDoc(document)).toEqual({
    ...document,
    base: { featureFlags: { version: 1, flags: { tts: false } } },
    groupPolicies: [{ group: '/sales', branding: { logo: 'x' } }],
  });
  expect(JSON.stringify(document)).toBe(STORED);
});

it('takes parts of the wrong type for absent', () => {
  const document = { base: 7, groupPolicies: 'all', userPolicies: [7] } as never;
  expect(collectPolicyLevelsForUser(document, 'ada', 7 as never)).toEqual([{}]);
  expect(validatePolicyStackDoc(document)).toEqual({ valid: true, issues: [] });
  expect(sanitizePolicyStackDoc(document).base).toEqual({});
});
