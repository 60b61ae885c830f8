import { describe, expect, it } from 'vitest';
import {
  mergeDataSourcePolicies,
  mergeDataSourcePoliciesOverride,
  mergeMcpServerPoliciesOverride,
} from './accessListPolicies';
import { mergeAgenticPoliciesOverride } from './agenticPolicy';
import { mergeFeatureFlagsOverride, mergeFeatureFlagsRestrictOnly } from './featureFlags';
import { buildSyntheticSettingsFromPolicy, mergeInstanceDefaultsSlices } from './instanceDefaults';
import { mergeBrandingSlices } from './mergeBrandingSlices';
import { mergeModelPolicies, mergeModelPoliciesOverride } from './modelPolicy';
import type { FeatureFlags, ModelPolicy, ToolPolicy } from './policyTypes';
import { mergeToolPolicyOverride } from './toolPolicy';

const ids = (letters: string) => letters.split('');

describe('models', () => {
  const allow = (models: string): ModelPolicy => ({ mode: 'allowlist', models: ids(models) });
  const deny = (models: string): ModelPolicy => ({ mode: 'denylist', models: ids(models) });
  const ALL: ModelPolicy = { mode: 'none', models: [] };

  it.each([
    // slices; merged as groups; merged as a stack
    [[allow('ab'), allow('bc')], allow('abc'), allow('b')],
    [[deny('ab'), deny('bc')], deny('b'), deny('abc')],
    [[allow('abc'), deny('a'), deny('b')], allow('c'), allow('c')],
    [[allow('a'), deny('a')], allow(''), allow('')],
    [[allow('a'), {}], ALL, allow('a')],
    [[allow(''), deny('')], ALL, ALL],
  ])('merges %j', (slices, asGroups, asStack) => {
    expect(mergeModelPoliciesOverride(deny('z'), slices)).toEqual({ ...asGroups, enforce: false });
    expect(mergeModelPolicies(slices)).toEqual({ ...asStack, enforce: false });
  });

  it('takes the user whole, else the groups, else the base', () => {
    const enforced = { ...allow('g'), enforce: true };
    expect(mergeModelPoliciesOverride(deny('z'), [enforced], ALL)).toEqual({ ...ALL, enforce: false });
    expect(mergeModelPoliciesOverride(deny('z'), [enforced, allow('h')])).toEqual({ ...allow('gh'), enforce: true });
    expect(mergeModelPoliciesOverride(deny('z'), [undefined])).toMatchObject(deny('z'));
  });
});

it.each([
  [[], { maxConcurrentRuns: 3 }],
  [
    [{ maxConcurrentRuns: 2, maxRunBudget: 10 }, { maxConcurrentRuns: 5 }],
    { maxConcurrentRuns: 5, configuredMaxConcurrentRuns: 5 },
  ],
  [[{ maxRunBudget: 10 }, undefined, { maxRunBudget: 0 }], { maxConcurrentRuns: 3, maxRunBudget: 10 }],
])('takes the highest agentic limits of %j', (groups, effective) => {
  expect(mergeAgenticPoliciesOverride(undefined, groups)).toStrictEqual(effective);
});

describe('data sources and MCP servers', () => {
  const sources = (allowed: string, denied = '', groups = '') => ({
    allowedSourceIds: ids(allowed),
    deniedSourceIds: ids(denied),
    allowedGroups: ids(groups),
  });

  it.each([
    // slices; merged as groups; merged as a stack
    [[sources('abc', '', 'xy'), sources('bcd', 'c', 'yz')], sources('abd', 'c', 'xyz'), sources('b', 'c', 'y')],
    [[sources('a'), sources('', 'a')], sources('', 'a'), sources('', 'a')],
    [[sources('a'), sources('b')], sources('ab'), sources('')],
  ])('merges %j', (slices, asGroups, asStack) => {
    expect(mergeDataSourcePoliciesOverride(undefined, slices)).toEqual({ ...asGroups, hasRestrictions: true });
    expect(mergeDataSourcePolicies(slices)).toEqual({ ...asStack, hasRestrictions: true });
  });

  it('lets one group without lists lift every restriction', () => {
    const [base, group] = [{ deniedServerIds: ['a'] }, { allowedServerIds: ['b'] }];
    expect(mergeMcpServerPoliciesOverride(base, [group])).toMatchObject({ ...group, deniedServerIds: [] });
    expect(mergeMcpServerPoliciesOverride(base, [group, {}])).toMatchObject({
      allowedServerIds: [],
      hasRestrictions: false,
    });
  });
});

it('resolves tools key by key, where a group that disables one wins', () => {
  const [on, off] = [{ enabled: true }, { enabled: false }];
  const base = { tools: { video: { enabled: false, defaultOn: true }, unlisted: on } };
  const groups: ToolPolicy[] = [
    { tools: { images: on, music: on, video: on } },
    { tools: { images: off, music: off, email: {} } },
  ];
  expect(mergeToolPolicyOverride(base, groups, { tools: { music: on } })).toStrictEqual({
    images: off,
    music: on,
    video: { enabled: true, defaultOn: true },
  });
});

describe('feature flags', () => {
  const instance = { a: true, b: true, c: true, off: false };
  const [base, user] = [
    { a: false, b: false, added: true },
    { c: false, off: true },
  ];
  const groups: FeatureFlags[] = [{ a: false }, { a: true, c: true }];

  it('lets groups reopen a flag in a partition, but not in a stack', () => {
    expect(mergeFeatureFlagsOverride(instance, base, groups, user)).toEqual({
      a: true,
      b: false,
      c: false,
      off: false,
    });
    expect(mergeFeatureFlagsRestrictOnly(instance, groups)).toEqual({ a: false, b: true, c: true, off: false });
  });

  it('treats "__proto__" and "constructor" as names like any other', () => {
    const odd = JSON.parse('{"__proto__":true,"constructor":true}');
    const merged = mergeFeatureFlagsOverride(odd, {}, [JSON.parse('{"__proto__":false}')]);
    expect(JSON.stringify(merged)).toBe('{"__proto__":false,"constructor":true}');
  });
});

it('merges branding, later levels over earlier ones', () => {
  const first = { portalHeadline: 'Old', portalSubline: 'Kept', instanceBanner: { text: 'Hello', severity: 'info' } };
  expect(mergeBrandingSlices([first, undefined, { portalHeadline: 'New', instanceBanner: { text: 'Bye' } }])).toEqual({
    version: 1,
    portalHeadline: 'New',
    portalSubline: 'Kept',
    instanceBanner: { text: 'Bye', severity: 'info' },
  });
  expect(mergeBrandingSlices([{ portalHeadline: '', instanceBanner: {} }])).toBeNull();
});

describe('instance defaults', () => {
  const policy = { policyDefaultModel: ' m ', policyDefaultModelSettings: { temperature: 1, appMode: true } };

  it('keeps only the model settings that mean something', () => {
    const defaultModelSettings = { systemPrompt: '', fastMode: false, maxOutputMode: 'auto' };
    expect(mergeInstanceDefaultsSlices([{}])).toBeNull();
    expect(mergeInstanceDefaultsSlices([{ defaultModelSettings }])).toStrictEqual({ version: 1 });
    expect(
      mergeInstanceDefaultsSlices([
        { defaultModel: 'a' },
        { defaultModel: 'b' },
        { defaultModelSettings: { nativeWebSearch: false } },
      ]),
    ).toEqual({ version: 1, defaultModel: 'b', defaultModelSettings: { nativeWebSearch: false } });
  });

  it("lays the account's own settings over the policy's", () => {
    const account = {
      defaultModel: 'other',
      modelOverrides: { m: { temperature: 0.2, appMode: false }, other: { x: 1 } },
    };
    expect(buildSyntheticSettingsFromPolicy(account, policy)).toEqual({
      defaultModel: 'other',
      modelOverrides: { m: { temperature: 0.2 }, other: { x: 1 } },
    });
    expect(account.modelOverrides.m.appMode).toBe(false);
    expect(buildSyntheticSettingsFromPolicy(account, { ...policy, policyDefaultModel: ' ' })).toBe(account);
  });

  it('drops overrides of which nothing is left, and builds a document for an account without one', () => {
    const optedOut = { modelOverrides: { m: { temperature: null, appMode: false } } };
    expect(buildSyntheticSettingsFromPolicy(optedOut, policy)).toStrictEqual({});
    expect(buildSyntheticSettingsFromPolicy(undefined, policy)).toMatchObject({
      owner: '',
      defaultModel: 'm',
      modelOverrides: { m: policy.policyDefaultModelSettings },
    });
  });
});

it.each([
  [null],
  [7],
  ['text'],
  [[null, 7, []]],
  [[{ mode: 'allowlist', models: 7, tools: 7, allowedSourceIds: 'a' }]],
])('takes %j for absent in every merge', (odd) => {
  const value = odd as never;
  expect(mergeModelPoliciesOverride(value, value, value).models).toEqual([]);
  expect(mergeModelPolicies(value).mode).toBe('none');
  expect(mergeAgenticPoliciesOverride(value, value, value)).toEqual({ maxConcurrentRuns: 3 });
  expect(mergeDataSourcePoliciesOverride(value, value, value).hasRestrictions).toBe(false);
  expect(mergeToolPolicyOverride(value, value, value)).toEqual({});
  expect(mergeFeatureFlagsOverride({ a: true }, value, value, value)).toEqual({ a: true });
  expect([mergeBrandingSlices(value), mergeInstanceDefaultsSlices(value)]).toEqual([null, null]);
});
