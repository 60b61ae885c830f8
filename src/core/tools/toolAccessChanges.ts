import type { SettingsDocument } from '@/core/settings/types';
import { mirrorToolAccessToLegacySettings, resolveToolAccessFromSettings } from './toolAccess';
import { applyPinChange, type PinState } from './toolPins';
import type { ToolAccess } from './types';

/** One decision in the tools sheet. Applying it twice has the same effect as applying it once. */
export type ToolAccessChange = { mode: ToolAccess['mode'] } | { pluginId: string; pin: PinState };

function applyChange(toolAccess: ToolAccess, change: ToolAccessChange): ToolAccess {
  if ('mode' in change) return { ...toolAccess, mode: change.mode, globalEnabled: change.mode !== 'off' };
  const { extensions } = toolAccess;
  const pins = applyPinChange(change.pluginId, change.pin, extensions.alwaysOnPluginIds, extensions.pinnedOffPluginIds);
  return {
    ...toolAccess,
    extensions: { ...extensions, alwaysOnPluginIds: pins.alwaysOnIds, pinnedOffPluginIds: pins.pinnedOffIds },
  };
}

/** Returns the five settings keys that record `changes` on top of `settings`. */
export function buildToolAccessPatch(
  settings: SettingsDocument,
  changes: readonly ToolAccessChange[],
): SettingsDocument {
  const changed = changes.reduce(applyChange, resolveToolAccessFromSettings(settings));
  const { toolAccess, pluginMode, alwaysOnPlugins, defaultPlugins, memoryDefaultEnabled } =
    mirrorToolAccessToLegacySettings(changed, settings);
  return { toolAccess, pluginMode, alwaysOnPlugins, defaultPlugins, memoryDefaultEnabled };
}

/** Returns the settings as they will be once `changes` are saved. The result is for reading, never for saving. */
export function applyToolAccessChanges(
  settings: SettingsDocument | undefined,
  changes: readonly ToolAccessChange[],
): SettingsDocument | undefined {
  return changes.length > 0 ? { ...settings, ...buildToolAccessPatch(settings ?? {}, changes) } : settings;
}
