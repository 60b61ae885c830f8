import { queryOptions } from '@tanstack/react-query';
import { queryKeys } from '@/api/queryKeys';
import { fetchAgents, fetchSolutionCatalog, fetchSolutionDeployments, fetchTeamPlans } from '@/api/services/workspace';
import { readNotes } from './knowledge-base/noteList';

export const knowledgebaseQuery = queryOptions({
  queryKey: queryKeys.knowledgebase,
  queryFn: () => readNotes(),
});

export const agentsQuery = queryOptions({ queryKey: queryKeys.agents, queryFn: () => fetchAgents() });

export function teamPlansQuery(memberId: string) {
  return queryOptions({
    queryKey: queryKeys.teamPlans(memberId),
    queryFn: () => fetchTeamPlans(memberId),
    enabled: memberId !== '',
  });
}

export const solutionCatalogQuery = queryOptions({
  queryKey: queryKeys.solutionCatalog,
  queryFn: () => fetchSolutionCatalog(),
});

export const solutionDeploymentsQuery = queryOptions({
  queryKey: queryKeys.solutionDeployments,
  queryFn: () => fetchSolutionDeployments(),
});
