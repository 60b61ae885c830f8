/*
 * Fills an account with agents, some of them team members, and with the plans of one member. The
 * fixed ids in DEMO_AGENTS come first, since AGENTS uses them for its own entries and for
 * references between them, and the hidden digest chats use one too. seedAgents() stamps the agents
 * with times, numbers the plans and finally hands the same account to deploy().
 */
import type { AccountData } from '../storage/AccountData.ts';
import { deploy, SOLUTIONS } from '../workspace/solutions.ts';
import { DAY, minutesAgoIso, seedId } from './ids.ts';

export const DEMO_AGENTS = {
  /** "Morning news digest": has a prompt, and two runs among the hidden chats. */
  news: seedId(6, 1),
  /** "Proofreader". */
  withoutPrompt: seedId(6, 2),
  /** "Mara": has nine plans and a review group. */
  member: seedId(6, 3),
  sim: seedId(6, 4),
  expert: seedId(6, 5),
};

/**
 * The review panel names its members by id, so it can refer to agents that stand further down.
 * Times are left out because this array is built at load, while ages count from the moment of
 * seeding.
 */
const AGENTS = [
  {
    id: DEMO_AGENTS.news,
    title: 'Morning news digest',
    description: 'Five headlines on energy policy.',
    content: 'Give me five headlines on energy policy from the last 24 hours, each with one sentence of context.',
    plugins: ['google_news', 'google_search'],
  },
  { id: DEMO_AGENTS.withoutPrompt, title: 'Proofreader', description: 'Fixes spelling and leaves the voice alone.' },
  {
    id: DEMO_AGENTS.member,
    title: 'Mara',
    description: 'Checks figures before they go out.',
    teamMemberConfig: { enabled: true, displayName: 'Mara', role: 'Controller', department: 'Finance' },
    collaborationConfig: {
      reviewPanelPresets: [
        {
          id: 'launch-panel',
          name: 'Launch panel',
          mode: 'parallel_feedback',
          description: 'A customer and a lawyer read the same draft.',
          groupPrompt: 'Say what would stop you from signing.',
          panelMembers: [
            { agentId: DEMO_AGENTS.sim, role: 'Customer' },
            { agentId: DEMO_AGENTS.expert, role: 'Counsel', weight: 2 },
          ],
          linkedKnowledgebaseEntries: [],
        },
      ],
    },
  },
  {
    id: DEMO_AGENTS.sim,
    title: 'Tom',
    description: 'Reads an offer as a thrifty customer would.',
    teamMemberConfig: { enabled: true, displayName: 'Tom', memberType: 'sim', role: 'Sceptical customer' },
  },
  {
    id: DEMO_AGENTS.expert,
    title: 'Dr. Okafor',
    description: 'Knows data protection law.',
    teamMemberConfig: { enabled: true, memberType: 'expert', role: 'Privacy counsel', department: 'Legal' },
  },
];

/**
 * Each plan's id comes from its row number, so a row inserted in the middle shifts the ids of
 * those after it. New plans keep the old ids stable when added at the end.
 */
const PLANS = [
  ['Close the quarter', 'In progress'],
  ['Budget for next year', 'In review'],
  ['Audit the travel costs', 'Draft'],
  ['Renegotiate the hosting contract', 'Waiting for an offer'],
  ['Cash flow forecast', 'In progress'],
  ['Price list update', 'Draft'],
  ['Tax return', 'Done'],
  ['Inventory count', 'Done'],
  ['Insurance review', 'Done'],
];

/** Agents, team members, their plans, and one deployed solution, which brings the third agent. */
export function seedAgents(data: AccountData): void {
  for (const [index, agent] of AGENTS.entries()) {
    // Agents are spaced eight days apart: index 0 is 4 days old, index 1 is 12 and index 4 is 36.
    // The one value serves as both timestamps, so no agent looks edited.
    const time = minutesAgoIso((4 + 8 * index) * DAY);
    data.records.agents.set(agent.id, { ...agent, creation_timestamp: time, last_modified_timestamp: time });
  }
  for (const [index, [title, status]] of PLANS.entries()) {
    // Positions start at 1, so the first plan gets seedId(62, 1), which ends in 000000062001.
    const id = seedId(62, index + 1);
    data.records.plans.set(id, { id, teamMemberId: DEMO_AGENTS.member, title, status });
  }
  deploy(data, SOLUTIONS[0]);
}
