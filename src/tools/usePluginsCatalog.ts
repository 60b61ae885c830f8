import { queryOptions, useQuery } from '@tanstack/react-query';
import { queryKeys } from '@/api/queryKeys';
import { fetchPluginsCatalog } from '@/api/services/plugins';
import { getInstalledPluginIds } from '@/core/tools/pluginCatalog';

const pluginsCatalogQuery = queryOptions({
  queryKey: queryKeys.pluginsCatalog,
  queryFn: () => fetchPluginsCatalog(),
  staleTime: 30 * 60_000,
});

/** Readers take a catalog that has not loaded, or failed to, as an empty one. */
export function usePluginsCatalog() {
  return useQuery(pluginsCatalogQuery);
}

export function useInstalledPluginIds(): string[] {
  return getInstalledPluginIds(usePluginsCatalog().data ?? []);
}
