import { stripTrailingSlashes } from '@/core/auth/portalAddress';
import type { McpCatalogModule } from '@/core/tools/mcp/mcpCatalog';

export function normalizeCatalogBaseUrl(baseUrl: string): string {
  return stripTrailingSlashes(baseUrl.trim());
}

export function catalogModuleUrl(baseUrl: string, module: Pick<McpCatalogModule, 'path'>): string {
  return normalizeCatalogBaseUrl(baseUrl) + module.path;
}

/** Characters outside ASCII are sent as UTF-8. */
export function buildBasicAuthHeaderValue(user: string, password: string): string {
  const bytes = new TextEncoder().encode(`${user}:${password}`);
  return `Basic ${btoa(String.fromCharCode(...bytes))}`;
}
