import { getMcpCatalogEntry, type McpCatalogEntry, type McpCatalogModule } from './mcpCatalog';

export type GroupableMcpServer = {
  id: string;
  name: string;
  catalogEntryId?: string;
  discoveredTools?: readonly unknown[];
};

export type McpServerStatus = { serverId: string; status: string; tools?: readonly unknown[] };

export type McpServerRow<Server> = {
  server: Server;
  module?: McpCatalogModule;
  connected: boolean;
  toolCount: number;
};

export type McpServerGroup<Server> = {
  key: string;
  name: string;
  catalogEntry?: McpCatalogEntry;
  rows: McpServerRow<Server>[];
};

/** The servers of one catalog product form one group; every other server stands alone. */
export function groupMcpServersByAdapter<Server extends GroupableMcpServer>(
  servers: readonly Server[],
  statuses: readonly McpServerStatus[] = [],
): McpServerGroup<Server>[] {
  const groups = new Map<string, McpServerGroup<Server>>();
  for (const server of servers) {
    const status = statuses.find((candidate) => candidate.serverId === server.id);
    const catalogEntry = getMcpCatalogEntry(server.catalogEntryId);
    const module = catalogEntry?.modules.find(({ key }) => server.name.toLowerCase().includes(key));
    const tools = status?.tools ?? server.discoveredTools ?? [];

    const key = catalogEntry?.id ?? `standalone:${server.id}`;
    const group = groups.get(key) ?? { key, name: catalogEntry?.name ?? server.name, catalogEntry, rows: [] };
    group.rows.push({
      server,
      module,
      connected: status?.status === 'connected',
      toolCount: module?.toolCount ?? tools.length,
    });
    groups.set(key, group);
  }
  return [...groups.values()];
}
