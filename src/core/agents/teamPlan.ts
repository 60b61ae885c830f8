import { asText, type UnknownRecord } from '@/core/values/narrow';

export type TeamPlan = { id?: string; title?: string; status?: string };

/** Portals name each of a plan's fields in one of two ways. */
export function readTeamPlan(plan: UnknownRecord): TeamPlan {
  return {
    id: asText(plan.id) || asText(plan.planId),
    title: asText(plan.title) || asText(plan.name),
    status: asText(plan.status) || asText(plan.summary),
  };
}
