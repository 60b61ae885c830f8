import { isTeamMember, readAgents, type AgentRecord } from '@/core/agents/agentRecord';
import type { AgentMentionData } from '@/core/mentions/mentionData';
import type { MentionBrowserItem, MentionHttpAdapter } from '@/core/mentions/types';
import { compareDisplayNames } from '@/core/values/compareDisplayNames';
import { recordsOf } from './answerLists';
import { CONVERSATION_INDEX_PATH, extractAgentRunIndex, mostRecentFirst, type MentionIndexRow } from './indexRows';
import { joinPresent, localDate, localDateAndTime } from './rowTexts';

const MAX_RUNS = 50;
const EPOCH = '1970-01-01T00:00:00.000Z';

/** Agents and team members share one list, which comes bare or under `items` or `data`. */
export async function fetchAgentRecords(adapter: MentionHttpAdapter): Promise<AgentRecord[]> {
  const { data } = await adapter.get('/api/storage?type=agent');
  return readAgents(recordsOf(data, ['items', 'data']));
}

export async function fetchAgentsForMentions(adapter: MentionHttpAdapter): Promise<AgentRecord[]> {
  const agents = (await fetchAgentRecords(adapter)).filter((agent) => !isTeamMember(agent));
  return agents.sort((a, b) => compareDisplayNames(a.title, b.title));
}

function agentData(agent: AgentRecord): AgentMentionData {
  return { sourceId: agent.id, agentId: agent.id, agentTitle: agent.title || 'Untitled Agent' };
}

export function buildAgentRootItems(agents: readonly AgentRecord[]): MentionBrowserItem[] {
  return agents.map((agent) => {
    const mentionData = agentData(agent);
    return {
      id: agent.id,
      title: mentionData.agentTitle,
      subtitle: agent.description?.slice(0, 50) || 'No description',
      icon: 'IconRobot',
      hasChildren: true,
      timestamp: agent.last_modified_timestamp,
      mentionData,
    };
  });
}

function badgeVariantOf(status: string | undefined): MentionBrowserItem['badgeVariant'] {
  if (status === 'success') return 'success';
  return status === 'failure' ? 'error' : 'default';
}

function runRow(run: MentionIndexRow, agent: AgentMentionData): MentionBrowserItem {
  const status = run.metadata?.executionStatus;
  return {
    id: run.id,
    title: run.title || joinPresent(['Run', localDate(run.creation_timestamp ?? EPOCH)], ' '),
    subtitle: localDateAndTime(run.last_modified_timestamp ?? EPOCH),
    icon: 'IconPlayerPlay',
    hasChildren: false,
    timestamp: run.last_modified_timestamp,
    badge: status || undefined,
    badgeVariant: badgeVariantOf(status),
    mentionData: {
      ...agent,
      sourceId: run.id,
      runConversationId: run.id,
      runTimestamp: run.creation_timestamp,
      runStatus: status,
    },
  };
}

/** A row for the agent itself, then its latest runs. */
export async function fetchAgentRunBrowserItems(
  adapter: MentionHttpAdapter,
  agent: AgentRecord,
): Promise<MentionBrowserItem[]> {
  const { data } = await adapter.get(CONVERSATION_INDEX_PATH);
  const runs = extractAgentRunIndex(data).filter((row) => row.metadata?.agentId === agent.id);
  const mentionData = agentData(agent);
  return [
    {
      id: `agent-ref-${agent.id}`,
      title: `Reference Agent: ${mentionData.agentTitle}`,
      subtitle: 'Include agent description and configuration',
      icon: 'IconRobot',
      hasChildren: false,
      badge: 'Agent',
      badgeVariant: 'default',
      mentionData,
    },
    ...mostRecentFirst(runs)
      .slice(0, MAX_RUNS)
      .map((run) => runRow(run, mentionData)),
  ];
}
