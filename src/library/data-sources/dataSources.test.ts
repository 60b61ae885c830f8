import { expect, it } from 'vitest';
import { enrichDataSourcesFromAdminConfig, groupDataSourcesByScope, mergeDataSourceSummaries } from './dataSourceLists';
import { sanitizeDataSourceRecord as sanitize } from './dataSourceRecord';
import { isSourceAccessibleToUser } from './isSourceAccessibleToUser';
import { buildNextcloudDavRootUrl, normalizeNextcloudRootPath, suggestNextcloudSourceId } from './nextcloudPaths';
import { redactSecretFields } from './redactSecretFields';
import { resolveSourceIdForFileKey } from './resolveSourceIdForFileKey';

const DEFAULTS = {
  id: 'docs',
  type: 'unknown',
  scope: 'central',
  enabled: true,
  label: 'docs',
  inheritIndexedAcl: true,
  autoIndexOnSave: false,
  managedInVelkin: false,
  readOnly: true,
};

it.each([
  [{ password: 'secret', port: ' ', allowedUsers: 'ada', knowledgebaseDisplayLocation: 'top' }, {}],
  [
    { scope: 'HELM', type: 'SMB', port: '445' },
    { scope: 'helm', managedInVelkin: true, type: 'smb', port: 445 },
  ],
  [{ portalUserId: 'ada' }, { scope: 'user', portalUserId: 'ada' }],
  [
    { portalUserId: 'ada', layer: 'helm' },
    { scope: 'helm', managedInVelkin: true, portalUserId: 'ada' },
  ],
  [
    { baseUrl: 7, base_url: 'u', readOnly: true, read_only: false },
    { baseUrl: 'u', readOnly: false },
  ],
  [{ allowed_groups: [' a ', '', 7], defaultDeny: [], default_deny: ['b'] }, { allowedGroups: ['a'] }],
])('cleans %j', (config, fields) => {
  expect(sanitize({ name: 'docs', ...config })).toStrictEqual({ ...DEFAULTS, ...fields });
});

it.each([
  [{}, true],
  [{ allowedUsers: ['ADA'] }, true],
  [{ allowedUsers: ['zoe'], allowedGroups: ['Sales'] }, true],
  [{ allowedGroups: ['sales/emea'] }, false],
])('decides whether Ada of sales sees %j', (source, isAccessible) => {
  expect(isSourceAccessibleToUser(source, { userId: 'Ada', groups: ['/sales'] })).toBe(isAccessible);
});

it("completes records from the administrators' configuration and appends the rest", () => {
  const records = [sanitize({ id: 'a', label: 'Mine', rootPath: '/mine', host: 'h', scope: 'user' })];
  const admin = [
    { id: 'b', portalUserId: 'ada' },
    { id: 'a', enabled: false, host: 'other' },
    { id: 'c', scope: 'helm' },
  ];
  expect(groupDataSourcesByScope(enrichDataSourcesFromAdminConfig(records, admin))).toMatchObject({
    user: [{ id: 'a', label: 'a', enabled: false, rootPath: '/mine', host: 'h' }],
    central: [{ id: 'b' }],
    helm: [{ id: 'c' }],
  });
  expect(records[0]?.label).toBe('Mine');
  expect(enrichDataSourcesFromAdminConfig(records, 'none' as never)).toEqual(records);
});

it('adds crawls and statistics by id, an error in place of its result', () => {
  const sources = ['a', 'b', 'constructor'].map((id) => sanitize({ id }));
  const crawl = {
    results: [
      { sourceId: 'a', files: 1 },
      { sourceId: 'b', files: 2 },
    ],
    errors: [{ sourceId: 'b', error: 'Down' }],
  };
  expect(
    mergeDataSourceSummaries(sources, crawl, { a: 5 }).map((source) => [source.lastCrawl, source.indexStats]),
  ).toEqual([
    [crawl.results[0], 5],
    [crawl.errors[0], undefined],
    [undefined, undefined],
  ]);
});

it('masks the top-level secrets that are set', () => {
  const kept = { password: '', host: 'h', nested: { token: 't' } };
  expect(redactSecretFields({ ...kept, accessToken: 't', API_KEY: 1 })).toEqual({
    ...kept,
    accessToken: '***',
    API_KEY: '***',
  });
});

it.each([
  [' Docs:/a:b', undefined, ' Docs'],
  [' SMB :/a', undefined, null],
  ['no-colon', ' ', null],
  [':/a', undefined, null],
  ['smb:/a', ' chosen ', 'chosen'],
])('finds the source of %j, preferring %j', (key, preferred, id) => {
  expect(resolveSourceIdForFileKey(key, { preferred_read_source_id: preferred })).toBe(id);
});

it.each([
  [{ rootPath: '/Company//Sales/Q1 2026/' }, 'nc-sales-q1-2026'],
  [{ rootPath: `!${'a'.repeat(47)} b` }, `nc-${'a'.repeat(47)}-`],
  [{ rootPath: '/!?/', username: ' Ada L. ' }, 'nc-ada-l'],
  [{ rootPath: '/!?/', username: '…' }, null],
])('suggests an id for %j', (folder, id) => {
  expect(suggestNextcloudSourceId(folder)).toBe(id);
});

it.each([
  [undefined, '/', ''],
  ['///', '/', ''],
  [' My Files// ', '/My Files', '/My Files'],
])('builds the address of the root path %j', (rootPath, normalized, ending) => {
  expect(normalizeNextcloudRootPath(rootPath)).toBe(normalized);
  expect(buildNextcloudDavRootUrl({ baseUrl: 'https://files.example//', username: ' a@b ', rootPath })).toBe(
    `https://files.example/remote.php/dav/files/a%40b${ending}`,
  );
});
