import type { SettingsDocument } from '@/core/settings/types';
import { asRecord, type UnknownRecord } from '@/core/values/narrow';
import { resolveAlwaysOnPluginIds, type NormalizePluginIdsOptions } from './pluginIds';
import type { PluginMode, ToolAccess, ToolAccessInternal } from './types';

type MaybeSettings = SettingsDocument | null | undefined;

export const DEFAULT_TOOL_ACCESS_INTERNAL: Readonly<ToolAccessInternal> = {
  memory: true,
  knowledgebase: true,
  fileRetrieval: true,
  mediaGeneration: true,
  webResearch: true,
  multitask: true,
  mcp: true,
  officeGeneration: true,
  externalFiles: true,
  diagrams: true,
};

export const DEFAULT_TOOL_ACCESS: Readonly<ToolAccess> = {
  globalEnabled: true,
  mode: 'auto',
  extensions: { pluginMode: 'auto', alwaysOnPluginIds: [], pinnedOffPluginIds: [] },
  internal: { ...DEFAULT_TOOL_ACCESS_INTERNAL },
};

/** Stands in for settings that can't be read: whoever switched the tools off must not find them on. */
export const UNREAD_SETTINGS: SettingsDocument = { toolAccess: { mode: 'off' } };

/** The texts of a list; nothing, as opposed to an empty list, for any other value. */
export function sanitizeStringArray(value: unknown): string[] | undefined {
  return Array.isArray(value) ? value.filter((element) => typeof element === 'string') : undefined;
}

export function areToolsOff(toolAccess: { mode?: unknown; globalEnabled?: unknown }): boolean {
  return toolAccess.mode === 'off' || toolAccess.globalEnabled === false;
}

function readPluginMode(value: unknown): PluginMode {
  return value === 'manual' ? 'manual' : 'auto';
}

/** Accounts from before `toolAccess` hold part of the same decisions in root keys of their settings. */
function deriveFromLegacyKeys(settings: MaybeSettings, filter?: NormalizePluginIdsOptions): ToolAccess {
  return {
    ...DEFAULT_TOOL_ACCESS,
    extensions: {
      pluginMode: readPluginMode(settings?.pluginMode),
      alwaysOnPluginIds: resolveAlwaysOnPluginIds(settings, filter),
      pinnedOffPluginIds: [],
    },
    internal: {
      ...DEFAULT_TOOL_ACCESS_INTERNAL,
      memory: settings?.memoryDefaultEnabled !== false,
      webResearch: settings?.knowledgeGrounding !== false,
    },
  };
}

function readInternalChannels(stored: UnknownRecord, settings: SettingsDocument): ToolAccessInternal {
  const webResearch = settings.knowledgeGrounding === undefined ? stored.webResearch : settings.knowledgeGrounding;
  return {
    memory: stored.memory !== false,
    knowledgebase: stored.knowledgebase !== false,
    fileRetrieval: stored.fileRetrieval !== false,
    mediaGeneration: stored.mediaGeneration !== false,
    webResearch: webResearch !== false,
    multitask: stored.multitask !== false,
    mcp: stored.mcp !== false,
    officeGeneration: stored.officeGeneration !== false,
    // This is the only switch that is off when a stored record doesn't name it.
    externalFiles: stored.externalFiles === true,
    diagrams: stored.diagrams !== false,
  };
}

/** `filter` applies only to always-on ids that come from the older keys. */
export function resolveToolAccessFromSettings(settings: MaybeSettings, filter?: NormalizePluginIdsOptions): ToolAccess {
  if (!settings?.toolAccess || typeof settings.toolAccess !== 'object') return deriveFromLegacyKeys(settings, filter);

  const stored = asRecord(settings.toolAccess) ?? {};
  const extensions = asRecord(stored.extensions) ?? {};
  const off = areToolsOff(stored);
  return {
    globalEnabled: !off,
    mode: off ? 'off' : 'auto',
    extensions: {
      pluginMode: readPluginMode(extensions.pluginMode),
      alwaysOnPluginIds:
        sanitizeStringArray(extensions.alwaysOnPluginIds) ?? resolveAlwaysOnPluginIds(settings, filter),
      pinnedOffPluginIds: sanitizeStringArray(extensions.pinnedOffPluginIds) ?? [],
    },
    internal: readInternalChannels(asRecord(stored.internal) ?? {}, settings),
  };
}

/** Writes the record together with the older keys, which other clients still read. */
export function mirrorToolAccessToLegacySettings(toolAccess: ToolAccess, settings: SettingsDocument): SettingsDocument {
  const { extensions, internal } = toolAccess;
  return {
    ...settings,
    toolAccess: { ...toolAccess, globalEnabled: toolAccess.mode !== 'off' },
    pluginMode: extensions.pluginMode,
    alwaysOnPlugins: extensions.alwaysOnPluginIds,
    defaultPlugins: extensions.alwaysOnPluginIds,
    memoryDefaultEnabled: internal.memory,
    knowledgeGrounding: settings.knowledgeGrounding === undefined ? internal.webResearch : settings.knowledgeGrounding,
  };
}
