import { expect, test } from 'vitest';
import { collectionRequests } from '@/api/media/collections';
import { deleteMediaItem } from '@/api/media/library';
import { jsonAnswer, scriptPortal } from '@/testing/scriptedPortal';
import { fetchUsage } from './account';
import { fetchActiveCredentials } from './connections';
import { revokeShare } from './shares';
import { createSupportTicket, fetchDocContent } from './support';
import { fetchTeamPlans, updateKnowledgebaseEntry } from './workspace';

const ODD = 'a /?&';
const ENCODED = 'a%20%2F%3F%26';

test.each([
  [`GET /api/team/plans?teamMemberId=${ENCODED}`, () => fetchTeamPlans(ODD)],
  [`PATCH /api/knowledgebase/entries/${ENCODED}`, () => updateKnowledgebaseEntry(ODD, {})],
  [`DELETE /api/share/${ENCODED}`, () => revokeShare(ODD)],
  [`GET /api/docs?lang=${ENCODED}&file=${ENCODED}`, () => fetchDocContent(ODD, ODD)],
])('an odd name stays one value in %s', async (request, call) => {
  const sent = scriptPortal(() => jsonAnswer({}));
  await call();
  expect(sent.map(({ method, path }) => `${method} ${path}`)).toEqual([request]);
});

test.each([[[{ id: 1 }]], [{ credentials: null, data: [{ id: 1 }] }]])('finds the list in %j', async (answer) => {
  scriptPortal(() => jsonAnswer(answer));
  expect(await fetchActiveCredentials('imap')).toEqual([{ id: 1 }]);
});

test.each([
  [{ title: '' }, { title: 'Mobile support request', type: 'bug', metadata: { source: 'mobile-app' } }],
  [
    { subject: 'S', type: 'feature', priority: 'low', metadata: { source: 'own' } },
    { subject: 'S', title: 'S', type: 'feature', priority: 'low', metadata: { source: 'own', priority: 'low' } },
  ],
])('completes the ticket %j', async (ticket, body) => {
  const sent = scriptPortal(() => jsonAnswer({}));
  await createSupportTicket(ticket);
  expect(sent[0]?.body).toEqual(body);
});

test.each([
  ['7d', 7],
  ['other', 30],
])('the usage period %s spans %i days', async (period, days) => {
  const sent = scriptPortal(() => jsonAnswer({}));
  await fetchUsage(period);
  const [start = NaN, end = NaN] = [...new URL(sent[0]!.url).searchParams.values()].map(Date.parse);
  expect(end - start).toBe(days * 86_400_000);
});

test.each([
  ['a link', () => revokeShare('s')],
  ['a picture', () => deleteMediaItem('image', 'i')],
  ['a playlist', () => collectionRequests('playlist', 'p').delete()],
  ['an item of a playlist', () => collectionRequests('playlist', 'p').removeItem('i')],
])('deleting %s succeeds when it is gone already', async (_what, remove) => {
  scriptPortal(() => jsonAnswer({ error: 'Not found' }, 404));
  await remove();
});
