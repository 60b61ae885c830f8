import { apiRequest, sendJson } from '@/api/client/apiRequest';
import { LONG_WORK_LIMIT_MS } from '@/api/client/idleTimeout';
import { pickList, pickRecords } from '@/api/client/responseBody';
import { startWork } from '@/api/client/startWork';
import { readAgents, type AgentRecord } from '@/core/agents/agentRecord';
import { readTeamPlan, type TeamPlan } from '@/core/agents/teamPlan';
import { readKnowledgebaseEntries, type KnowledgebaseEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import { readDeployments, readSolution, type Solution, type SolutionDeployment } from '@/core/solutions/solution';
import type { UnknownRecord } from '@/core/values/narrow';

const AGENTS_PATH = '/api/storage?type=agent';
const KNOWLEDGEBASE_PATH = '/api/knowledgebase/entries';

export async function fetchAgents(): Promise<AgentRecord[]> {
  return readAgents(pickList(await apiRequest(AGENTS_PATH), ['items', 'data'], 'the agents'));
}

/** @public */
export function saveAgent(agent: UnknownRecord): Promise<unknown> {
  return sendJson('POST', AGENTS_PATH, agent);
}

export async function fetchKnowledgebaseEntries(): Promise<KnowledgebaseEntry[]> {
  const answer = await apiRequest(KNOWLEDGEBASE_PATH);
  return readKnowledgebaseEntries(pickList(answer, ['entries', 'data'], 'the knowledge base'));
}

/** @public */
export function saveKnowledgebaseEntry(entry: UnknownRecord): Promise<unknown> {
  return sendJson('POST', KNOWLEDGEBASE_PATH, entry);
}

export function updateKnowledgebaseEntry(entryId: string, changes: UnknownRecord): Promise<unknown> {
  return sendJson('PATCH', `${KNOWLEDGEBASE_PATH}/${encodeURIComponent(entryId)}`, changes);
}

export async function fetchTeamPlans(teamMemberId: string): Promise<TeamPlan[]> {
  const answer = await apiRequest(`/api/team/plans?teamMemberId=${encodeURIComponent(teamMemberId)}`);
  return pickRecords(answer, ['plans'], 'the plans').map(readTeamPlan);
}

export function executeTeamTool(request: UnknownRecord): Promise<unknown> {
  return startWork('/api/team/tool/execute', request, LONG_WORK_LIMIT_MS);
}

export async function fetchSolutionCatalog(): Promise<Solution[]> {
  const answer = await apiRequest('/api/solution-hub/catalog?limit=50');
  return pickRecords(answer, ['solutions'], 'the solutions').map(readSolution);
}

export async function fetchSolutionDeployments(): Promise<SolutionDeployment[]> {
  const answer = await apiRequest('/api/solution-hub/deployments');
  return readDeployments(pickRecords(answer, ['deployments'], 'the deployments'));
}

export function deploySolution(solutionId: string, overrides: UnknownRecord = {}): Promise<unknown> {
  const request = { solution_id: solutionId, action: 'deploy', configuration_overrides: overrides };
  return startWork('/api/solution-hub/deploy', request, LONG_WORK_LIMIT_MS);
}
