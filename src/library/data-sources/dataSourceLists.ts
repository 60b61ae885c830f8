import { asText, type UnknownRecord } from '@/core/values/narrow';
import { ownValue, presentRecords, recordFromKeys, withoutUnset, type Maybe } from '@/library/values/records';
import { sanitizeDataSourceRecord, type DataSourceRecord, type DataSourceScope } from './dataSourceRecord';

type Sources = Maybe<readonly DataSourceRecord[]>;
type CrawlEntry = UnknownRecord & { sourceId?: string };

export type CrawlSummary = { results?: readonly CrawlEntry[]; errors?: readonly CrawlEntry[] };
export type DataSourceSummary = DataSourceRecord & { lastCrawl?: CrawlEntry; indexStats?: unknown };

/** The fields in which the administrators' configuration overrules a record. */
const ADMIN_FIELDS = [
  'allowedGroups',
  'allowedUsers',
  'inheritIndexedAcl',
  'autoIndexOnSave',
  'autoIndexIntervalHours',
  'defaultAllow',
  'defaultDeny',
  'label',
  'baseUrl',
  'username',
  'rootPath',
  'knowledgebaseDisplayLocation',
  'enabled',
];

export function groupDataSourcesByScope(sources: Sources): Record<DataSourceScope, DataSourceRecord[]> {
  return recordFromKeys(['helm', 'central', 'user'], (scope) =>
    presentRecords(sources).filter((source) => source.scope === scope),
  );
}

/** An error replaces the result of the same source. */
export function mergeDataSourceSummaries(
  sources: Sources,
  crawl?: Maybe<CrawlSummary>,
  indexStats?: Maybe<UnknownRecord>,
): DataSourceSummary[] {
  const errors = presentRecords(crawl?.errors).map(({ sourceId, error }) => ({ sourceId, error }));
  const crawls = new Map(
    [...presentRecords(crawl?.results), ...errors].map((entry) => [asText(entry.sourceId), entry]),
  );
  return presentRecords(sources).map((source) => ({
    ...source,
    lastCrawl: crawls.get(source.id),
    indexStats: ownValue(indexStats, source.id),
  }));
}

/** Completes the records from the administrators' configurations, and appends the sources that only those name. */
export function enrichDataSourcesFromAdminConfig(
  sources: Sources,
  adminConfigs: Maybe<readonly UnknownRecord[]>,
): DataSourceRecord[] {
  const records = presentRecords(sources);
  const configs = presentRecords(adminConfigs).map(sanitizeDataSourceRecord);
  const configsById = new Map(configs.map((config) => [config.id, config]));

  const completed = records.map((record) => {
    const config = configsById.get(record.id);
    if (!config) return record;
    return { ...record, ...withoutUnset(recordFromKeys(ADMIN_FIELDS, (field) => ownValue(config, field))) };
  });
  for (const { id } of records) configsById.delete(id);
  const appended = [...configsById.values()].map((config): DataSourceRecord => ({
    ...config,
    scope: config.scope === 'helm' ? 'helm' : 'central',
  }));
  return [...completed, ...appended];
}
