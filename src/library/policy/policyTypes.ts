/*
 * An instance's policy is a stack of levels: one base for everybody, levels for groups, levels for single users. Each
 * level holds optional slices. There are two kinds of merge, and they differ on purpose:
 *
 * - Partition merges take base, groups and user apart. The user decides, else the groups among themselves, else the
 *   base. Across groups the open side wins, except for denials and tools.
 * - Stacked merges take all levels in order, and each later one overrides or narrows the earlier ones.
 *
 * Neither can switch on what the instance has off.
 */
import type { WorkerModelSettings } from '@/core/models/workerModelSettings';
import type { UserControls } from '@/core/policy/userControls';
import type { UnknownRecord } from '@/core/values/narrow';

type Slice<Fields> = Partial<Fields> & { version?: 1 };

export type FeatureFlags = Record<string, boolean>;

export type EffectiveModelPolicy = { mode: 'none' | 'allowlist' | 'denylist'; models: string[]; enforce: boolean };
export type ModelPolicy = Slice<EffectiveModelPolicy>;

export type AgenticPolicy = Slice<{ maxConcurrentRuns: number; maxRunBudget: number }>;

export type DataSourceLists = Record<'allowedSourceIds' | 'deniedSourceIds' | 'allowedGroups', string[]>;
export type DataSourcePolicy = Slice<DataSourceLists>;

export type McpServerLists = Record<'allowedServerIds' | 'deniedServerIds' | 'allowedGroups', string[]>;
export type McpServerPolicy = Slice<McpServerLists>;

export type ToolSetting = { enabled?: boolean; defaultOn?: boolean };
export type ToolPolicy = Slice<{ tools: Record<string, ToolSetting> }>;

/** `instanceBanner` is the notification at login. */
export type Branding = Slice<{ portalHeadline: string; portalSubline: string; instanceBanner: UnknownRecord }>;

export type PolicyModelSettings = {
  temperature?: number;
  systemPrompt?: string;
  appMode?: boolean;
  unlockMode?: boolean;
  reasoningEffort?: string;
  fastMode?: boolean;
  extendedCacheRetention?: boolean;
  verbosity?: string;
  maxOutputMode?: string;
  nativeWebSearch?: boolean;
  searchContextSize?: string;
  searchMode?: string;
};

export type InstanceDefaults = Slice<{
  defaultModel: string;
  defaultModelSettings: PolicyModelSettings;
  workerModel: Partial<WorkerModelSettings>;
}>;

export type ControlVisibility = 'editable' | 'readonly' | 'hidden';
export type VisibilityPolicy = { visibility?: ControlVisibility };
export type GatePolicy = VisibilityPolicy & { enabled?: boolean };
export type FieldPolicy<Value> = VisibilityPolicy & { value?: Value };

type EntriesOf<Section extends keyof UserControls, Entry> = Partial<Record<keyof UserControls[Section], Entry>>;

export type UserControlsPolicy = Slice<{
  orvane: { [Field in keyof UserControls['orvane']]?: FieldPolicy<UserControls['orvane'][Field]['value']> };
  sessionEncryption: GatePolicy;
  webGrounding: GatePolicy & { defaultOn?: boolean; allowedSourceIds?: string[] };
  workerModel: VisibilityPolicy;
  settingsTabs: EntriesOf<'settingsTabs', VisibilityPolicy>;
  connectedServices: EntriesOf<'connectedServices', GatePolicy>;
  support: EntriesOf<'support', GatePolicy>;
  account: EntriesOf<'account', GatePolicy>;
  storage: EntriesOf<'storage', GatePolicy>;
  preferences: EntriesOf<'preferences', GatePolicy>;
  capabilities: EntriesOf<'capabilities', boolean>;
}>;

export type PolicyLevel = {
  featureFlags?: Slice<{ flags: FeatureFlags }>;
  modelPolicy?: ModelPolicy;
  agenticPolicy?: AgenticPolicy;
  instanceDefaults?: InstanceDefaults;
  branding?: Branding;
  userDefaults?: UnknownRecord;
  dataSourcePolicy?: DataSourcePolicy;
  mcpServerPolicy?: McpServerPolicy;
  toolPolicy?: ToolPolicy;
  userControlsPolicy?: UserControlsPolicy;
};

export type GroupPolicyLevel = PolicyLevel & { group?: string };
export type UserPolicyLevel = PolicyLevel & { userId?: string };

export type PolicyStackDocument = {
  base: PolicyLevel;
  groupPolicies?: GroupPolicyLevel[];
  userPolicies?: UserPolicyLevel[];
};
