// Account and workspace services in their least form: they keep what they are sent and hand it back.
import { randomUUID } from 'node:crypto';
import { randomSecret, sha256 } from '../auth/secrets.ts';
import { json, Refusal } from '../http/reply.ts';
import { requireOneOf, requireText, route, type SignedInCall } from '../http/route.ts';
import type { RecordKind } from '../storage/AccountData.ts';
import { nodesById } from '../storage/dialogTree.ts';
import { toJson } from '../toJson.ts';
import { isoNow, textOrEmpty, type JsonRecord } from '../values.ts';

const SOLUTIONS = [{ id: 'meeting-notes', name: 'Meeting notes', description: 'Turns a transcript into minutes.' }];
const ARTICLES = [
  { file: 'welcome.md', title: 'Welcome', content: '# Welcome\n\nThis portal runs on your own machine.' },
];

function keep({ data }: SignedInCall, kind: RecordKind, fields: JsonRecord, idField = 'id') {
  const id = randomUUID();
  const record = { ...fields, [idField]: id, createdAt: isoNow(), updatedAt: isoNow() };
  data.records[kind].set(id, record);
  return json(record, 201);
}

function changeKnowledgeEntry({ data, id, body }: SignedInCall) {
  const stored = data.records.knowledge.get(id);
  if (!stored) throw new Refusal(404, 'Entry not found');
  const entry = { ...stored, ...body, entryId: id, updatedAt: isoNow() };
  data.records.knowledge.set(id, entry);
  return json(entry);
}

function deploySolution(call: SignedInCall) {
  requireOneOf(call.body, 'action', ['deploy']);
  const solution = SOLUTIONS.find(({ id }) => id === call.body.solution_id);
  if (!solution) throw new Refusal(404, 'Solution not found');
  return keep(call, 'deployments', { solution_id: solution.id, status: 'deployed' });
}

function openTicket(call: SignedInCall) {
  requireText(call.body, 'title');
  requireOneOf(call.body, 'type', ['bug', 'feature', 'complaint']);
  return keep(call, 'tickets', { ...call.body, status: 'open' });
}

function readUsage({ data, url }: SignedInCall) {
  const { start_date, end_date } = Object.fromEntries(url.searchParams);
  const [start, end] = [Date.parse(start_date ?? ''), Date.parse(end_date ?? '')];
  if (!(start <= end)) throw new Refusal(400, '"start_date" and "end_date" must be times, the earlier one first');
  const answers = data.conversations
    .all()
    .flatMap((conversation) => [...nodesById(conversation).values()].map(({ node }) => node))
    .filter(({ type, timestamp }) => {
      const time = Date.parse(textOrEmpty(timestamp));
      return type === 'assistant' && time >= start && time <= end;
    });
  const total_tokens = answers.reduce((sum, answer) => sum + Number(answer.completion_tokens ?? 0), 0);
  return json({ start_date, end_date, total_requests: answers.length, total_tokens });
}

function readDocs({ url }: SignedInCall) {
  if (url.searchParams.has('list')) return json({ files: ARTICLES.map(({ file, title }) => ({ file, title })) });
  const article = ARTICLES.find(({ file }) => file === url.searchParams.get('file'));
  if (!article) throw new Refusal(404, 'Article not found');
  return json(article);
}

function beginDeletion({ data }: SignedInCall) {
  const verificationToken = randomSecret();
  data.records.deletion.set('pending', { hash: sha256(verificationToken) });
  const dataToDelete = {
    conversations: data.conversations.all().length,
    agents: data.records.agents.all().length,
    shares: data.records.shares.all().length,
  };
  return json({ verificationToken, dataToDelete });
}

function deleteAccount({ portal, account, data, body }: SignedInCall) {
  if (sha256(requireText(body, 'verificationToken')) !== data.records.deletion.get('pending')?.hash) {
    throw new Refusal(403, 'The verification token is not valid');
  }
  portal.sessions.end(account);
  portal.accounts.remove(account);
  return json({ success: true });
}

export const workspaceRoutes = [
  route('GET', '/api/knowledgebase/entries', ({ data }) =>
    json({ entries: data.records.knowledge.all(), pagination: { hasMore: false } }),
  ),
  route('POST', '/api/knowledgebase/entries', (call) => keep(call, 'knowledge', call.body, 'entryId')),
  route('PATCH', '/api/knowledgebase/entries/:id', changeKnowledgeEntry),
  route('GET', '/api/solution-hub/catalog', () => json({ solutions: SOLUTIONS })),
  route('GET', '/api/solution-hub/deployments', ({ data }) => json({ deployments: data.records.deployments.all() })),
  route('POST', '/api/solution-hub/deploy', deploySolution),
  route('GET', '/api/team/plans', () => json({ plans: [] })),
  route('POST', '/api/team/tool/execute', () => json({ success: false, error: 'The local portal runs no team tools' })),
  route('POST', '/api/support/tickets', openTicket),
  route('GET', '/api/user/usage', readUsage),
  route('GET', '/api/docs', readDocs),
  route('GET', '/api/storage-utilization', ({ data }) =>
    json({ usedBytes: Buffer.byteLength(toJson([data.conversations.all(), data.records.images.all()])) }),
  ),
  route('GET', '/api/user/credentials', () => json({ credentials: [] })),
  route('GET', '/api/external-sources', () => json({ sources: [] })),
  route('POST', '/api/mobile/delete-account/initiate', beginDeletion),
  route('POST', '/api/mobile/delete-account/execute', deleteAccount),
];
