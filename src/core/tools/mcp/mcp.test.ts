import { expect, it } from 'vitest';
import { groupMcpServersByAdapter } from './groupMcpServersByAdapter';
import { BARAMUNDI_CATALOG_ID } from './mcpCatalog';

it('groups the servers of a known product and leaves the others alone', () => {
  const groups = groupMcpServersByAdapter(
    [
      { id: '1', name: 'bMS Jobs', catalogEntryId: BARAMUNDI_CATALOG_ID, discoveredTools: [1] },
      { id: '2', name: 'Wiki', catalogEntryId: 'unknown', discoveredTools: [1] },
      { id: '3', name: 'bMS Assets', catalogEntryId: BARAMUNDI_CATALOG_ID },
      { id: '4', name: 'Jobs', discoveredTools: [1] },
    ],
    [{ serverId: '2', status: 'connected', tools: [1, 2, 3] }],
  );
  expect(groups).toMatchObject([
    { name: 'baramundi Management Suite', rows: [{ toolCount: 34 }, { toolCount: 26 }] },
    { key: 'standalone:2', name: 'Wiki', rows: [{ toolCount: 3, connected: true }] },
    { key: 'standalone:4', rows: [{ toolCount: 1, connected: false }] },
  ]);
});
