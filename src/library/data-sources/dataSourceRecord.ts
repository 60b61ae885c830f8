import { asRecord, asText, finiteNumber, nonBlankText, textsIn, trimmedText } from '@/core/values/narrow';
import { unlessEmpty, withoutUnset, type Maybe } from '@/library/values/records';

const SCOPES = ['central', 'user', 'helm'] as const;
const DISPLAY_LOCATIONS = ['hidden', 'files', 'organization', 'both'] as const;

/** Who configured a source: the administrators, a user, or the deployment. */
export type DataSourceScope = (typeof SCOPES)[number];
export type DisplayLocation = (typeof DISPLAY_LOCATIONS)[number];

/** A file store that the service crawls and indexes. It never holds a secret. */
export type DataSourceRecord = {
  id: string;
  type: string;
  scope: DataSourceScope;
  enabled: boolean;
  label: string;
  origin?: string;
  baseUrl?: string;
  username?: string;
  rootPath?: string;
  host?: string;
  share?: string;
  domain?: string;
  port?: number;
  connectorId?: string;
  /** The owner of a user's source. */
  portalUserId?: string;
  defaultAllow?: string[];
  defaultDeny?: string[];
  allowedGroups?: string[];
  allowedUsers?: string[];
  inheritIndexedAcl: boolean;
  autoIndexOnSave: boolean;
  autoIndexIntervalHours?: number;
  managedInVelkin: boolean;
  knowledgebaseDisplayLocation?: DisplayLocation;
  keyPrefixes?: string[];
  readOnly: boolean;
};

function readTextList(value: unknown): string[] | undefined {
  return unlessEmpty(textsIn(value).flatMap((text) => trimmedText(text) ?? []));
}

function readNumber(value: unknown): number | undefined {
  return finiteNumber(nonBlankText(value) ? Number(value) : value);
}

/** A valid scope in the configuration wins over what its other fields suggest. */
export function inferDataSourceScope(rawConfig: unknown): DataSourceScope {
  const config = asRecord(rawConfig) ?? {};
  const named = SCOPES.find((scope) => scope === asText(config.scope)?.toLowerCase());
  if (named) return named;
  if (config.managedInVelkin === true || config.layer === 'helm') return 'helm';
  return asText(config.portalUserId) ? 'user' : 'central';
}

/** Copies the known fields only, each from its camel-case key or else its snake-case key. */
export function sanitizeDataSourceRecord(rawConfig: unknown): DataSourceRecord {
  const config = asRecord(rawConfig) ?? {};
  const id = asText(config.id) || asText(config.sourceId) || asText(config.name) || 'unknown';
  const scope = inferDataSourceScope(config);
  return withoutUnset({
    id,
    type: (asText(config.type) || 'unknown').toLowerCase(),
    scope,
    enabled: config.enabled !== false,
    label: asText(config.label) ?? id,
    origin: asText(config.origin),
    baseUrl: asText(config.baseUrl) ?? asText(config.base_url),
    username: asText(config.username),
    rootPath: asText(config.rootPath) ?? asText(config.root_path),
    host: asText(config.host),
    share: asText(config.share),
    domain: asText(config.domain),
    port: readNumber(config.port),
    connectorId: asText(config.connectorId) ?? asText(config.connector_id),
    portalUserId: asText(config.portalUserId),
    defaultAllow: readTextList(config.defaultAllow ?? config.default_allow),
    defaultDeny: readTextList(config.defaultDeny ?? config.default_deny),
    allowedGroups: readTextList(config.allowedGroups ?? config.allowed_groups),
    allowedUsers: readTextList(config.allowedUsers ?? config.allowed_users),
    inheritIndexedAcl: config.inheritIndexedAcl !== false && config.inherit_indexed_acl !== false,
    autoIndexOnSave: config.autoIndexOnSave === true || config.auto_index_on_save === true,
    autoIndexIntervalHours: readNumber(config.autoIndexIntervalHours ?? config.auto_index_interval_hours),
    managedInVelkin: scope === 'helm',
    knowledgebaseDisplayLocation: DISPLAY_LOCATIONS.find(
      (location) => location === config.knowledgebaseDisplayLocation,
    ),
    keyPrefixes: readTextList(config.keyPrefixes ?? config.key_prefixes),
    readOnly: config.readOnly !== false && config.read_only !== false,
  });
}

export function resolveKnowledgebaseDisplayLocation(location?: Maybe<DisplayLocation>): DisplayLocation {
  return location ?? 'files';
}
