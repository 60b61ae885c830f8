// This screen is English in both languages.
export const mcpServers = {
  subtitle: 'Tool integrations configured for your account. Manage them from the web app.',
  loadFailed: 'Unable to load MCP servers',
  empty: 'No MCP servers configured yet.',
  tools_one: '{{count}} tool',
  tools_other: '{{count}} tools',
};
