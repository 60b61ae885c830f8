import { WEB_IMPLIED_PLUGIN_IDS } from './pluginIds';

type PrivacyLevel = string | null | undefined;
type InternetSwitches = { knowledgeGrounding: boolean; webGroundingRecall: boolean; nativeWebSearch: boolean };

export const LOCAL_PRIVACY_BLOCKED_PLUGIN_IDS: ReadonlySet<string> = new Set([...WEB_IMPLIED_PLUGIN_IDS, 'research']);

export function isInternetAccessAllowedForPrivacy(privacyLevel: PrivacyLevel): boolean {
  return privacyLevel !== 'local';
}

export function filterRagPluginsForPrivacy(ids: readonly string[], privacyLevel: PrivacyLevel): string[] {
  if (isInternetAccessAllowedForPrivacy(privacyLevel)) return [...ids];
  return ids.filter((id) => !LOCAL_PRIVACY_BLOCKED_PLUGIN_IDS.has(id));
}

export function stripInternetToolsForLocalPrivacy(
  input: { privacyLevel?: PrivacyLevel; ragPluginIds: readonly string[] } & Partial<InternetSwitches>,
): { ragPluginIds: string[] } & InternetSwitches {
  const allowed = isInternetAccessAllowedForPrivacy(input.privacyLevel);
  return {
    ragPluginIds: filterRagPluginsForPrivacy(input.ragPluginIds, input.privacyLevel),
    knowledgeGrounding: allowed && Boolean(input.knowledgeGrounding),
    webGroundingRecall: allowed && Boolean(input.webGroundingRecall),
    nativeWebSearch: allowed && Boolean(input.nativeWebSearch),
  };
}
