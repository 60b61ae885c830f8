import { OPTIONAL_DEFAULT_MEDIA_TOOL_IDS } from './mediaToolIds';
import {
  CAD_3D_RAG_PLUGIN_IDS,
  FILE_ACCESS_RAG_PLUGIN_IDS,
  INTERNAL_ONLY_RAG_PLUGIN_IDS,
  MEDIA_RAG_PLUGIN_IDS,
  OFFICE_RAG_PLUGIN_IDS,
} from './pluginIds';

export function isRagPluginRedundantWithBuiltIn(
  id: string,
  flags: { officeGenerationEnabled?: boolean; cad3dEnabled?: boolean; externalFilesEnabled?: boolean },
): boolean {
  const { officeGenerationEnabled = false, cad3dEnabled = false, externalFilesEnabled = false } = flags;
  return (
    MEDIA_RAG_PLUGIN_IDS.has(id) ||
    INTERNAL_ONLY_RAG_PLUGIN_IDS.has(id) ||
    (officeGenerationEnabled && OFFICE_RAG_PLUGIN_IDS.has(id)) ||
    (cad3dEnabled && CAD_3D_RAG_PLUGIN_IDS.has(id)) ||
    (externalFilesEnabled && FILE_ACCESS_RAG_PLUGIN_IDS.has(id))
  );
}

/** Drops the plugins that a channel of this turn covers. Office plugins stay: the channel resolver folds them. */
export function deduplicateRagPluginsAgainstBuiltIns(
  ids: readonly string[],
  channels: { mediaToolIds: readonly string[]; externalFiles: boolean },
): string[] {
  const flags = {
    cad3dEnabled: channels.mediaToolIds.includes(OPTIONAL_DEFAULT_MEDIA_TOOL_IDS.threeD),
    externalFilesEnabled: channels.externalFiles,
  };
  return ids.filter((id) => !isRagPluginRedundantWithBuiltIn(id, flags));
}

/** The web tools follow their own two switches, whether grounding is on or not. */
export function resolveWebPluginsFromKnowledge(input: {
  knowledgeGroundingEnabled?: boolean;
  webSearchEnabled: boolean;
  webGetEnabled: boolean;
  pluginModeIsAuto: boolean;
}): string[] {
  if (!input.pluginModeIsAuto) return [];
  return [...(input.webSearchEnabled ? ['websearch'] : []), ...(input.webGetEnabled ? ['webget'] : [])];
}
