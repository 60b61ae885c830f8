import type { AgentRecord } from '@/core/agents/agentRecord';

export function memberName(member: AgentRecord | undefined, fallback: string): string {
  return member?.teamMemberConfig?.displayName || member?.title || fallback;
}

/** The member's kind as stored, and its role. */
export function memberIdentity(member: AgentRecord | undefined, noRole: string): string {
  const config = member?.teamMemberConfig;
  return `${config?.memberType || 'member'} · ${config?.role || noRole}`;
}
