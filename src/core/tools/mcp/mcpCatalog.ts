export type McpCatalogModule = {
  key: string;
  name: string;
  /** The module's endpoint on the gateway. */
  path: string;
  toolCount: number;
  releases: readonly string[];
  description: string;
  defaultEnabled: boolean;
};

/** A connector product that the app knows by itself. */
export type McpCatalogEntry = {
  id: string;
  name: string;
  vendor: string;
  description: string;
  icon: string;
  docsUrl: string;
  transport: string;
  auth: { kind: 'basic'; headerName: string };
  baseUrlPlaceholder: string;
  modules: readonly McpCatalogModule[];
};

export const BARAMUNDI_CATALOG_ID = 'baramundi-bconnect';

function gatewayModule(
  key: string,
  name: string,
  toolCount: number,
  description: string,
  { defaultEnabled = false, releases = ['25R2', '26R1'] } = {},
): McpCatalogModule {
  return { key, name, path: `/${key}/mcp`, toolCount, releases, description, defaultEnabled };
}

const ON = { defaultEnabled: true };
const ONLY_26R1 = { releases: ['26R1'] };

export const MCP_CATALOG: readonly McpCatalogEntry[] = [
  {
    id: BARAMUNDI_CATALOG_ID,
    name: 'baramundi Management Suite',
    vendor: 'baramundi software',
    description:
      'Read and manage your baramundi Management Suite — endpoints, jobs, software, compliance and more — via the bConnect MCP gateway. 276 tools across 13 modules (bMS 25R2 / 26R1).',
    icon: 'baramundi',
    docsUrl: 'https://docs.baramundi.com/',
    transport: 'streamable-http',
    auth: { kind: 'basic', headerName: 'Authorization' },
    baseUrlPlaceholder: 'https://bms.example.com:3001',
    modules: [
      gatewayModule(
        'endpoints',
        'Endpoints',
        66,
        'Windows/Linux/Mac/Android/iOS endpoints, logical groups, maintenance windows',
        ON,
      ),
      gatewayModule('jobs', 'Jobs', 34, 'Job definitions, instances, folders, kiosk releases', ON),
      gatewayModule('groups', 'Groups', 33, 'Endpoints by logical/static/dynamic/AD group', ON),
      gatewayModule(
        'servermanagement',
        'Server Management',
        30,
        'Management server, microservices, security groups, API keys',
      ),
      gatewayModule('assets', 'Assets', 26, 'Asset inventory, asset types, stock folders', ON),
      gatewayModule('software', 'Software', 19, 'Installed software inventory, software bundles', ON),
      gatewayModule('activedirectory', 'Active Directory', 16, 'AD groups, users, objects, organizational units'),
      gatewayModule('variables', 'Variables', 13, 'Variable definitions and instances'),
      gatewayModule('defensecontrol', 'Defense Control', 13, 'BitLocker, local admin accounts, Defender threats'),
      gatewayModule('operatingsystems', 'Operating Systems', 9, 'OS deployment folders and profiles'),
      gatewayModule('compliance', 'Compliance', 8, 'Compliance violations, CVE vulnerabilities (26R1 only)', ONLY_26R1),
      gatewayModule(
        'universaldynamicgroups',
        'Universal Dynamic Groups',
        6,
        'Universal Dynamic Group definitions (26R1 only)',
        ONLY_26R1,
      ),
      gatewayModule('updatemanagement', 'Update Management', 3, 'Windows Update management'),
    ],
  },
];

export function getMcpCatalogEntry(id?: string | null): McpCatalogEntry | undefined {
  return MCP_CATALOG.find((entry) => entry.id === id);
}
