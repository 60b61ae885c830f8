import { apiRequest } from '@/api/client/apiRequest';
import { pickRecords } from '@/api/client/responseBody';
import type { UnknownRecord } from '@/core/values/narrow';

export async function fetchMcpServers(): Promise<UnknownRecord[]> {
  return pickRecords(await apiRequest('/api/storage?type=mcp-servers'), ['servers'], 'the MCP servers');
}

export async function fetchActiveCredentials(type: 'office365' | 'imap'): Promise<UnknownRecord[]> {
  const answer = await apiRequest(`/api/user/credentials?type=${type}&status=active`);
  return pickRecords(answer, ['credentials', 'data'], 'the connected services');
}

export async function fetchExternalSources(): Promise<UnknownRecord[]> {
  return pickRecords(await apiRequest('/api/external-sources'), ['sources', 'data'], 'the external sources');
}
