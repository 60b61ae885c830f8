import { describe, expect, it } from 'vitest';
import { completeUserControls } from '@/core/policy/completeUserControls';
import type { SettingsDocument } from '@/core/settings/types';
import { translate } from '@/i18n/translate';
import { settingsRowValue } from './settingsRowValue';
import { listSettingsSections, type SettingsRowId } from './settingsSections';

const rowIds = (policy: unknown) =>
  listSettingsSections(completeUserControls(policy)).flatMap(({ rows }) => rows.map(({ id }) => id));
const hidden = { visible: false };

describe('listSettingsSections', () => {
  it.each<[unknown, SettingsRowId[]]>([
    [{ settingsTabs: { support: hidden } }, ['helpDocs', 'bugReport', 'featureRequest']],
    [{ support: { bugReports: hidden, featureRequests: hidden } }, ['bugReport', 'featureRequest']],
    [{ orvane: { languages: hidden } }, []],
    [{ orvane: { languages: hidden, regions: hidden, mode: hidden } }, ['orvaneMode', 'orvaneManager']],
    [{ account: { dataExport: { enabled: false }, selfDeletion: hidden } }, ['deleteAccount']],
  ])('the policy %j hides %j', (policy, expected) => {
    expect(rowIds(undefined).filter((id) => !rowIds(policy).includes(id))).toEqual(expected);
  });
});

describe('settingsRowValue', () => {
  it.each<[SettingsRowId, SettingsDocument | undefined, string | undefined]>([
    ['language', undefined, undefined],
    ['language', {}, 'System'],
    ['language', { preferredLanguage: 'de' }, 'Deutsch'],
    ['defaultModel', undefined, undefined],
    ['defaultModel', {}, 'Auto'],
    ['timezone', { timezone: null }, undefined],
  ])('%s of %j reads %j', (row, settings, expected) => {
    expect(settingsRowValue(row, settings, 'auto', translate)).toBe(expected);
  });
});
