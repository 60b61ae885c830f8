import { json, Refusal } from '../http/reply.ts';
import { requireOneOf, route, type SignedInCall } from '../http/route.ts';
import { omit } from '../values.ts';
import { deploy, SOLUTIONS } from './solutions.ts';

function deploySolution({ data, body }: SignedInCall) {
  requireOneOf(body, 'action', ['deploy']);
  const solution = SOLUTIONS.find(({ id }) => id === body.solution_id);
  if (!solution) throw new Refusal(404, 'Solution not found');
  deploy(data, solution);
  return json({ success: true });
}

export const solutionRoutes = [
  route('GET', '/api/solution-hub/catalog', () =>
    json({ solutions: SOLUTIONS.map((entry) => omit(entry, ['agent'])) }),
  ),
  route('GET', '/api/solution-hub/deployments', ({ data }) => json({ deployments: data.records.deployments.all() })),
  route('POST', '/api/solution-hub/deploy', deploySolution),
];
