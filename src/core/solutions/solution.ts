import { asText, type UnknownRecord } from '@/core/values/narrow';

/** An entry of the solution hub's catalog. One without an id is listed but can't be opened. */
export type Solution = { id?: string; title?: string; summary?: string; description?: string };

export type SolutionDeployment = { solution_id: string; is_active: boolean };

export function readSolution({ id, title, summary, description }: UnknownRecord): Solution {
  return { id: asText(id), title: asText(title), summary: asText(summary), description: asText(description) };
}

/** Drops the records that name no solution. */
export function readDeployments(records: readonly UnknownRecord[]): SolutionDeployment[] {
  return records.flatMap((record) => {
    const solutionId = asText(record.solution_id);
    return solutionId ? [{ solution_id: solutionId, is_active: record.is_active === true }] : [];
  });
}

export function isDeployed(solutionId: string, deployments: readonly SolutionDeployment[] = []): boolean {
  return deployments.some((deployment) => deployment.solution_id === solutionId && deployment.is_active);
}
