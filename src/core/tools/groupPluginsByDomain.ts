import { WEB_IMPLIED_PLUGIN_IDS } from './pluginIds';
import { domainForRagCategory, TOOL_DOMAIN_ORDER, type ToolDomain } from './toolPins';
import type { PluginCatalogEntry } from './types';

type DomainGroup = { domain: ToolDomain; plugins: PluginCatalogEntry[] };

/** The plugins that can be pinned, by section. The web tools have switches instead, and connectors always show. */
export function groupPluginsByDomain(catalog: readonly PluginCatalogEntry[]): DomainGroup[] {
  const pinnable = catalog.filter(({ id, isInstalled }) => isInstalled !== false && !WEB_IMPLIED_PLUGIN_IDS.has(id));
  return TOOL_DOMAIN_ORDER.map((domain) => ({
    domain,
    plugins: pinnable.filter(({ category }) => domainForRagCategory(category) === domain),
  })).filter(({ domain, plugins }) => plugins.length > 0 || domain === 'connectors');
}
