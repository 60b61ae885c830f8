import type { SettingsDocument } from '@/core/settings/types';
import { mirrorToolAccessToLegacySettings } from '@/core/tools/toolAccess';
import type { ToolAccess, ToolAccessExtensions } from '@/core/tools/types';

export function applyAlwaysOnPluginUpdate(
  toolAccess: ToolAccess,
  { pluginMode, alwaysOnPluginIds }: Pick<ToolAccessExtensions, 'pluginMode' | 'alwaysOnPluginIds'>,
): ToolAccess {
  return { ...toolAccess, extensions: { ...toolAccess.extensions, pluginMode, alwaysOnPluginIds } };
}

export function buildKnowledgeGroundingSettingsPatch(
  toolAccess: ToolAccess,
  enabled: boolean,
): { knowledgeGrounding: boolean; toolAccess: ToolAccess } {
  return {
    knowledgeGrounding: enabled,
    toolAccess: { ...toolAccess, internal: { ...toolAccess.internal, webResearch: enabled } },
  };
}

export function applyKnowledgeGroundingToSettings(
  settings: SettingsDocument,
  toolAccess: ToolAccess,
  enabled: boolean,
): SettingsDocument {
  return mirrorToolAccessToLegacySettings(buildKnowledgeGroundingSettingsPatch(toolAccess, enabled).toolAccess, {
    ...settings,
    knowledgeGrounding: enabled,
    last_modified_timestamp: new Date().toISOString(),
  });
}
