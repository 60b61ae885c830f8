import { useMutation } from '@tanstack/react-query';
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { deploySolution } from '@/api/services/workspace';

export function useDeploySolution(solutionId: string) {
  return useMutation({
    mutationFn: () => deploySolution(solutionId),
    onSuccess: () => {
      // A deployment can bring agents with it.
      void queryClient.invalidateQueries({ queryKey: queryKeys.agents });
      // Returning the refetch keeps the button busy until the status line has turned.
      return queryClient.invalidateQueries({ queryKey: queryKeys.solutionDeployments });
    },
  });
}
