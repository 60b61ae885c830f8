import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { deploySolution } from '@/api/services/workspace';
import { useAction } from '@/ui/useAction';

function refreshDeployments(): Promise<void> {
  // A deployment can bring agents with it.
  void queryClient.invalidateQueries({ queryKey: queryKeys.agents });
  return queryClient.invalidateQueries({ queryKey: queryKeys.solutionDeployments });
}

async function deploy(solutionId: string): Promise<void> {
  try {
    await deploySolution(solutionId);
  } catch (error) {
    // It may have been deployed although the answer got lost.
    void refreshDeployments();
    throw error;
  }
  // Waiting for the refetch keeps the button busy until the status line has turned.
  await refreshDeployments();
}

export function useDeploySolution(solutionId: string) {
  return useAction(() => deploy(solutionId), 'common.workspace.solution.deployFailed', {
    workId: `deployment.${solutionId}`,
  });
}
