import { expect, it } from 'vitest';
import { DEMO_AGENTS } from '../seed/seedAgents.ts';
import { DEMO_NOTES } from '../seed/seedNotes.ts';
import { openPortal } from '../testing/openPortal.ts';

const ENTRIES = '/api/knowledgebase/entries';

it('pages the notes, and shortens their bodies in a lightweight read only', async () => {
  const { ask } = await openPortal();
  const contentMarkdown = 'x'.repeat(500);
  await ask('PATCH', `${ENTRIES}/${DEMO_NOTES.nested}`, { contentMarkdown });
  const { entries } = (await ask('GET', ENTRIES)).body;
  expect(entries[1].contentMarkdown).toBe(contentMarkdown);

  expect((await ask('GET', `${ENTRIES}?limit=1&offset=1&lightweight=true`)).body).toMatchObject({
    entries: [{ entryId: DEMO_NOTES.nested, contentMarkdown: 'x'.repeat(200) }],
    pagination: { hasMore: true },
  });
  expect((await ask('GET', `${ENTRIES}?limit=1&offset=${entries.length - 1}`)).body.pagination.hasMore).toBe(false);
  expect((await ask('GET', `${ENTRIES}?limit=many`)).status).toBe(400);
});

it.each([
  ['personal', 'New title', 200],
  ['personal', ' ', 400],
  ['sharedForWriting', 'New title', 200],
  ['sharedForReading', 'New title', 403],
  ['organization', 'New title', 403],
] as const)('answers a save of the note "%s" titled "%s" with %i', async (kind, title, status) => {
  const { ask } = await openPortal();
  expect((await ask('PATCH', `${ENTRIES}/${DEMO_NOTES[kind]}`, { title })).status).toBe(status);
});

it('has plans for team members only, each their own', async () => {
  const { ask } = await openPortal();
  const plansOf = (id: string) => ask('GET', `/api/team/plans?teamMemberId=${id}`);
  expect((await plansOf(DEMO_AGENTS.member)).body.plans).toHaveLength(9);
  expect((await plansOf(DEMO_AGENTS.sim)).body.plans).toEqual([]);
  expect((await plansOf(DEMO_AGENTS.news)).status).toBe(404);
});

it('keeps one deployment and one agent however often a solution is deployed', async () => {
  const { ask, control } = await openPortal();
  const agentsBefore = control.readRecords('agents').length;
  const request = { solution_id: 'contract-review', action: 'deploy' };
  await ask('POST', '/api/solution-hub/deploy', request);
  await ask('POST', '/api/solution-hub/deploy', request);
  expect((await ask('GET', '/api/solution-hub/deployments')).body.deployments).toMatchObject([
    { solution_id: 'meeting-notes' },
    { solution_id: 'contract-review', is_active: true },
  ]);
  expect(control.readRecords('agents')).toHaveLength(agentsBefore + 1);
});
