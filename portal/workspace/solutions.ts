import { seedId } from '../seed/ids.ts';
import type { AccountData } from '../storage/AccountData.ts';
import { isoNow } from '../values.ts';

/** The catalog. Each solution brings one agent into the account that deploys it. */
export const SOLUTIONS = [
  {
    id: 'meeting-notes',
    title: 'Meeting notes',
    summary: 'Turns a transcript into minutes.',
    description: 'Paste a transcript and get the decisions, the open questions and who does what by when.',
    agent: { id: seedId(61, 1), title: 'Minute taker', content: 'Write the minutes of this transcript:' },
  },
  {
    id: 'contract-review',
    title: 'Contract review',
    summary: 'Finds the clauses that need a lawyer.',
    description: 'Reads a contract and lists its deadlines, liabilities and unusual terms, each with its clause.',
    agent: { id: seedId(61, 2), title: 'Clause checker', content: 'List the risky clauses of this contract:' },
  },
  {
    id: 'support-triage',
    title: 'Support triage',
    summary: 'Sorts customer mail and drafts a first reply.',
    description: 'Rates each request by urgency, names the team that owns it and proposes an answer.',
    agent: { id: seedId(61, 3), title: 'Ticket sorter', content: 'Rate this request and draft a reply:' },
  },
] as const;

/** Deploying again replaces the deployment and its agent, so an account has one of each. */
export function deploy(data: AccountData, { id, summary, agent }: (typeof SOLUTIONS)[number]): void {
  data.records.deployments.set(id, { solution_id: id, is_active: true, deployed_at: isoNow() });
  data.records.agents.set(agent.id, { ...agent, description: summary, last_modified_timestamp: isoNow() });
}
