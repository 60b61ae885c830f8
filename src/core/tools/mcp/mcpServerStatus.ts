import { asText, type UnknownRecord } from '@/core/values/narrow';

const TRANSPORT_LABELS = new Map([
  ['stdio', 'Local (stdio)'],
  ['sse', 'Remote (SSE)'],
  ['streamable-http', 'Remote (HTTP)'],
]);

export function summarizeMcpServerStatus({ enabled, lastError, lastConnected }: UnknownRecord) {
  if (enabled !== true) return { label: 'Disabled', tone: 'muted' } as const;
  if (lastError) return { label: 'Connection error', tone: 'error' } as const;
  if (lastConnected) return { label: 'Connected', tone: 'success' } as const;
  return { label: 'Not yet connected', tone: 'warning' } as const;
}

export function describeMcpTransport(transport: unknown): string {
  const name = asText(transport) || 'Unknown';
  return TRANSPORT_LABELS.get(name) ?? name;
}

export function mcpToolCount({ discoveredTools }: UnknownRecord): number | undefined {
  return Array.isArray(discoveredTools) ? discoveredTools.length : undefined;
}
