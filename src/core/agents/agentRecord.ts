import { asList, asText, finiteNumber, isRecord, recordsIn, type UnknownRecord } from '@/core/values/narrow';

export type TeamMemberConfig = {
  /** True makes the agent a team member. */
  enabled?: boolean;
  displayName?: string;
  /** "member" (the default), "sim", "persona" or "expert". */
  memberType?: string;
  role?: string;
  department?: string;
};

/** A team member's saved review group. */
export type ReviewPanelPreset = {
  id?: string;
  name?: string;
  /** "parallel_feedback" or "weighted_consensus". */
  mode?: string;
  description?: string;
  groupPrompt?: string;
  panelMembers?: { agentId?: string; role?: string; weight?: number }[];
  linkedKnowledgebaseEntries?: unknown[];
};

/** A stored assistant. Agents and team members share this record and one list. */
export type AgentRecord = {
  id: string;
  title?: string;
  /** The fallback for an empty `title`. */
  name?: string;
  description?: string;
  /** The agent's prompt. */
  content?: string;
  /** The fallback for an empty `content`. */
  prompt?: string;
  plugins?: unknown[];
  folderId?: string;
  last_modified_timestamp?: string;
  teamMemberConfig?: TeamMemberConfig;
  collaborationConfig?: { reviewPanelPresets?: ReviewPanelPreset[] };
};

function readTeamMemberConfig(config: UnknownRecord): TeamMemberConfig {
  return {
    enabled: config.enabled === true,
    displayName: asText(config.displayName),
    memberType: asText(config.memberType),
    role: asText(config.role),
    department: asText(config.department),
  };
}

function readReviewPanelPreset(preset: UnknownRecord): ReviewPanelPreset {
  return {
    id: asText(preset.id),
    name: asText(preset.name),
    mode: asText(preset.mode),
    description: asText(preset.description),
    groupPrompt: asText(preset.groupPrompt),
    panelMembers: recordsIn(preset.panelMembers).map(({ agentId, role, weight }) => ({
      agentId: asText(agentId),
      role: asText(role),
      weight: finiteNumber(weight),
    })),
    linkedKnowledgebaseEntries: asList(preset.linkedKnowledgebaseEntries),
  };
}

function readAgent(id: string, agent: UnknownRecord): AgentRecord {
  const { teamMemberConfig, collaborationConfig } = agent;
  return {
    id,
    title: asText(agent.title),
    name: asText(agent.name),
    description: asText(agent.description),
    content: asText(agent.content),
    prompt: asText(agent.prompt),
    plugins: asList(agent.plugins),
    folderId: asText(agent.folderId),
    last_modified_timestamp: asText(agent.last_modified_timestamp),
    teamMemberConfig: isRecord(teamMemberConfig) ? readTeamMemberConfig(teamMemberConfig) : undefined,
    collaborationConfig: isRecord(collaborationConfig)
      ? {
          reviewPanelPresets: recordsIn(collaborationConfig.reviewPanelPresets).map(readReviewPanelPreset),
        }
      : undefined,
  };
}

/** Drops what is no record or has no id. A field of the wrong type counts as absent. */
export function readAgents(list: readonly unknown[]): AgentRecord[] {
  return recordsIn(list).flatMap((agent) => {
    const id = asText(agent.id);
    return id ? [readAgent(id, agent)] : [];
  });
}

export function isTeamMember(agent: AgentRecord): boolean {
  return agent.teamMemberConfig?.enabled === true;
}
