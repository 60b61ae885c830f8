import { pickRecords } from '@/api/client/answers';
import { apiRequest, sendJson } from '@/api/client/apiRequest';
import type { UnknownRecord } from '@/core/values/narrow';

const AGENTS_PATH = '/api/storage?type=agent';
const KNOWLEDGEBASE_PATH = '/api/knowledgebase/entries';

export async function fetchAgents(): Promise<UnknownRecord[]> {
  return pickRecords(await apiRequest(AGENTS_PATH), ['items', 'data'], 'the agents');
}

export function saveAgent(agent: UnknownRecord): Promise<unknown> {
  return sendJson('POST', AGENTS_PATH, agent);
}

export async function fetchKnowledgebaseEntries(): Promise<UnknownRecord[]> {
  return pickRecords(await apiRequest(KNOWLEDGEBASE_PATH), ['entries', 'data'], 'the knowledge base');
}

export function saveKnowledgebaseEntry(entry: UnknownRecord): Promise<unknown> {
  return sendJson('POST', KNOWLEDGEBASE_PATH, entry);
}

export function updateKnowledgebaseEntry(entryId: string, changes: UnknownRecord): Promise<unknown> {
  return sendJson('PATCH', `${KNOWLEDGEBASE_PATH}/${encodeURIComponent(entryId)}`, changes);
}

export async function fetchTeamPlans(teamMemberId: string): Promise<UnknownRecord[]> {
  const answer = await apiRequest(`/api/team/plans?teamMemberId=${encodeURIComponent(teamMemberId)}`);
  return pickRecords(answer, ['plans'], 'the plans');
}

export function executeTeamTool(request: UnknownRecord): Promise<unknown> {
  return sendJson('POST', '/api/team/tool/execute', request);
}

export function fetchSolutionCatalog(): Promise<unknown> {
  return apiRequest('/api/solution-hub/catalog?limit=50');
}

export function fetchSolutionDeployments(): Promise<unknown> {
  return apiRequest('/api/solution-hub/deployments');
}

export function deploySolution(solutionId: string, overrides: UnknownRecord = {}): Promise<unknown> {
  return sendJson('POST', '/api/solution-hub/deploy', {
    solution_id: solutionId,
    action: 'deploy',
    configuration_overrides: overrides,
  });
}
