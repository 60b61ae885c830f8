import { isTeamMember, type AgentRecord, type TeamMemberConfig } from '@/core/agents/agentRecord';
import type { TeamMentionData } from '@/core/mentions/mentionData';
import type { MentionBrowserItem, MentionHttpAdapter } from '@/core/mentions/types';
import { fetchAgentRecords } from './agents';
import { countText, joinPresent } from './rowTexts';
import { buildSimGroupItems, teamDisplayName } from './simGroups';

type MemberType = TeamMentionData['memberType'];
type Heading = { id: string; title: string; noun: string; icon: string };

const MEMBER_ICONS = { member: 'IconUser', sim: 'IconMask', expert: 'IconBrain' };

const HEADINGS = {
  simGroups: { id: '__category_sim_groups__', title: 'SIM Groups', noun: 'saved group', icon: 'IconUsers' },
  member: { id: '__category_members__', title: 'Members', noun: 'member', icon: 'IconUsers' },
  sim: { id: '__category_sims__', title: 'Sims', noun: 'sim', icon: 'IconMask' },
  expert: { id: '__category_experts__', title: 'Experts', noun: 'expert', icon: 'IconBrain' },
};

export function getResolvedTeamMemberType(config: TeamMemberConfig | undefined): MemberType {
  if (config?.memberType === 'expert') return 'expert';
  return config?.memberType === 'sim' || config?.memberType === 'persona' ? 'sim' : 'member';
}

function memberRow(agent: AgentRecord, memberType: MemberType): MentionBrowserItem {
  const { role, department } = agent.teamMemberConfig ?? {};
  const displayName = teamDisplayName(agent);
  const isMember = memberType === 'member';
  return {
    id: agent.id,
    title: displayName,
    subtitle: joinPresent([role, department], ' • ') || 'No role defined',
    icon: MEMBER_ICONS[memberType],
    hasChildren: false,
    timestamp: agent.last_modified_timestamp,
    mentionData: {
      sourceId: agent.id,
      teamMemberId: agent.id,
      displayName,
      role,
      department,
      memberType,
      includeContext: { chatHistory: memberType !== 'expert', memories: isMember, plans: isMember },
    },
  };
}

function underHeading({ noun, ...heading }: Heading, rows: MentionBrowserItem[]): MentionBrowserItem[] {
  if (rows.length === 0) return [];
  return [{ ...heading, subtitle: countText(rows.length, noun), isCategory: true, hasChildren: false }, ...rows];
}

/** The team by member type. Saved review groups are listed only for the member that `ownerId` names. */
export function buildTeamNamespaceItems(agents: readonly AgentRecord[], ownerId?: string): MentionBrowserItem[] {
  const team = agents.filter(isTeamMember);
  const owner = team.find(({ id }) => id === ownerId);
  const rowsOf = (type: MemberType) =>
    team
      .filter((agent) => getResolvedTeamMemberType(agent.teamMemberConfig) === type)
      .map((agent) => memberRow(agent, type))
      .sort((a, b) => a.title.toLowerCase().localeCompare(b.title.toLowerCase()));

  return [
    ...underHeading(HEADINGS.simGroups, owner ? buildSimGroupItems(owner, team) : []),
    ...(['member', 'sim', 'expert'] as const).flatMap((type) => underHeading(HEADINGS[type], rowsOf(type))),
  ];
}

export async function fetchTeamNamespaceItems(
  adapter: MentionHttpAdapter,
  ownerId?: string,
): Promise<MentionBrowserItem[]> {
  return buildTeamNamespaceItems(await fetchAgentRecords(adapter), ownerId);
}
