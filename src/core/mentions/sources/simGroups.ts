import type { AgentRecord, ReviewPanelPreset } from '@/core/agents/agentRecord';
import type { TeamSimGroupMentionData } from '@/core/mentions/mentionData';
import type { MentionBrowserItem } from '@/core/mentions/types';
import { countText, joinPresent } from './rowTexts';

const NAMES_IN_PREVIEW = 3;

type PanelMembers = TeamSimGroupMentionData['panelMembers'];

export function teamDisplayName(agent: AgentRecord): string {
  return agent.teamMemberConfig?.displayName || agent.title || 'Team Member';
}

function resolvePanelMembers(group: ReviewPanelPreset, team: readonly AgentRecord[]): PanelMembers {
  return (group.panelMembers ?? []).map(({ agentId = '', role, weight }) => {
    const member = team.find(({ id }) => id === agentId);
    return {
      agentId,
      displayName: member && teamDisplayName(member),
      role: role || member?.teamMemberConfig?.role || member?.teamMemberConfig?.department,
      ...(weight !== undefined && { weight }),
    };
  });
}

function describeGroup(group: ReviewPanelPreset, members: PanelMembers, ownerName: string): string {
  const description = group.description?.trim();
  if (description) return `${description} — saved SIM group for ${ownerName}`;
  const names = members.map(({ displayName, role, agentId }) => displayName || role || agentId).filter(Boolean);
  const others = names.length - NAMES_IN_PREVIEW;
  const list = joinPresent([...names.slice(0, NAMES_IN_PREVIEW), others > 0 ? `+${others} more` : undefined], ', ');
  return joinPresent([`Saved SIM group for ${ownerName}`, list], ': ');
}

function simGroupRow(group: ReviewPanelPreset, owner: AgentRecord, team: readonly AgentRecord[]): MentionBrowserItem {
  const title = group.name?.trim() ?? '';
  const panelPresetId = group.id ?? '';
  const id = `sim-group:${owner.id}:${panelPresetId}`;
  const panelMembers = resolvePanelMembers(group, team);
  const ownerDisplayName = teamDisplayName(owner);
  const linkCount = group.linkedKnowledgebaseEntries?.length ?? 0;
  const facts = [
    'SIM group',
    countText(panelMembers.length, 'Sim'),
    group.mode === 'weighted_consensus' ? 'Weighted consensus' : 'Parallel feedback',
    linkCount > 0 ? countText(linkCount, 'KB link') : undefined,
  ];
  return {
    id,
    title,
    subtitle: joinPresent(facts, ' • '),
    preview: describeGroup(group, panelMembers, ownerDisplayName),
    icon: 'IconUsers',
    badge: 'SIM group',
    mentionData: {
      sourceId: id,
      teamMemberId: owner.id,
      displayName: title,
      entityType: 'sim_group',
      ownerDisplayName,
      panelPresetId,
      panelPresetName: title,
      panelMode: group.mode || 'parallel_feedback',
      panelMembers,
      groupDescription: group.description,
      groupPrompt: group.groupPrompt,
      linkedKnowledgebaseEntries: group.linkedKnowledgebaseEntries,
    },
  };
}

/** The named review groups that a team member has saved. */
export function buildSimGroupItems(owner: AgentRecord, team: readonly AgentRecord[]): MentionBrowserItem[] {
  return (owner.collaborationConfig?.reviewPanelPresets ?? [])
    .map((group) => simGroupRow(group, owner, team))
    .filter(({ title }) => title !== '')
    .sort((a, b) => a.title.localeCompare(b.title));
}
