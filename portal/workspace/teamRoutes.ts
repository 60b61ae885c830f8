import { json, Refusal } from '../http/reply.ts';
import { requireOneOf, requireText, route, type SignedInCall } from '../http/route.ts';
import { recordOrEmpty, type JsonRecord } from '../values.ts';

function requireMemberId({ data }: SignedInCall, fields: JsonRecord): string {
  const id = requireText(fields, 'teamMemberId');
  const config = recordOrEmpty(data.records.agents.get(id)?.teamMemberConfig);
  if (config.enabled !== true) throw new Refusal(404, 'Team member not found');
  return id;
}

function listPlans(call: SignedInCall) {
  const memberId = requireMemberId(call, Object.fromEntries(call.url.searchParams));
  return json({ plans: call.data.records.plans.all().filter((plan) => plan.teamMemberId === memberId) });
}

function executeTool(call: SignedInCall) {
  requireMemberId(call, call.body);
  requireOneOf(call.body, 'tool', ['request_panel_review']);
  requireText(recordOrEmpty(call.body.payload), 'prompt');
  return json({ success: true });
}

export const teamRoutes = [
  route('GET', '/api/team/plans', listPlans),
  route('POST', '/api/team/tool/execute', executeTool),
];
