import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { deploySolution } from '@/api/services/workspace';
import { useAction } from '@/ui/useAction';

export function useDeploySolution(solutionId: string) {
  return useAction(async () => {
    await deploySolution(solutionId);
    // A deployment can bring agents with it.
    void queryClient.invalidateQueries({ queryKey: queryKeys.agents });
    // Waiting for the refetch keeps the button busy until the status line has turned.
    await queryClient.invalidateQueries({ queryKey: queryKeys.solutionDeployments });
  }, 'common.workspace.solution.deployFailed');
}
