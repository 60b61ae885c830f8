// Account and workspace services in their least form: they keep what they are sent and hand it back.
import { randomUUID } from 'node:crypto';
import { json, Refusal } from '../http/reply.ts';
import { requireOneOf, requireText, route, type SignedInCall } from '../http/route.ts';
import type { RecordKind } from '../storage/AccountData.ts';
import { nodesById } from '../storage/dialogTree.ts';
import { toJson } from '../toJson.ts';
import { isoNow, textOrEmpty, type JsonRecord } from '../values.ts';

const ARTICLES = [
  { file: 'welcome.md', title: 'Welcome', content: '# Welcome\n\nThis portal runs on your own machine.' },
];

/**
 * The id and times are spread over the sent fields, so a client can't choose them. The record is
 * stored under the same id that it carries in idField.
 */
function keep({ data }: SignedInCall, kind: RecordKind, fields: JsonRecord, idField = 'id') {
  const id = randomUUID();
  const record = { ...fields, [idField]: id, createdAt: isoNow(), updatedAt: isoNow() };
  data.records[kind].set(id, record);
  return json(record, 201);
}

function openTicket(call: SignedInCall) {
  // Called only for the check: the values are taken from the body below. Since status is set after
  // the body, a new ticket starts as open whatever was sent.
  requireText(call.body, 'title');
  requireOneOf(call.body, 'type', ['bug', 'feature', 'complaint']);
  return keep(call, 'tickets', { ...call.body, status: 'open' });
}

function readUsage({ data, url }: SignedInCall) {
  const { start_date, end_date } = Object.fromEntries(url.searchParams);
  // A missing or unreadable date becomes NaN, which makes the comparison below false and leads to
  // the refusal. Equal times pass.
  const [start, end] = [Date.parse(start_date ?? ''), Date.parse(end_date ?? '')];
  if (!(start <= end)) throw new Refusal(400, '"start_date" and "end_date" must be times, the earlier one first');
  const answers = data.conversations
    .all()
    .flatMap((conversation) => [...nodesById(conversation).values()].map(({ node }) => node))
    .filter(({ type, timestamp }) => {
      // Both ends of the range are included. A message without a readable timestamp gives NaN and
      // is left out.
      const time = Date.parse(textOrEmpty(timestamp));
      return type === 'assistant' && time >= start && time <= end;
    });
  // An answer without a token count adds nothing here but still counts as a request. Three answers
  // with 48, 112 and 36 tokens give 3 requests and 196 tokens.
  const total_tokens = answers.reduce((sum, answer) => sum + Number(answer.completion_tokens ?? 0), 0);
  return json({ start_date, end_date, total_requests: answers.length, total_tokens });
}

function readDocs({ url }: SignedInCall) {
  // The mere presence of "list" decides, whatever its value, and it wins over "file". The list
  // leaves the content out.
  if (url.searchParams.has('list')) return json({ files: ARTICLES.map(({ file, title }) => ({ file, title })) });
  const article = ARTICLES.find(({ file }) => file === url.searchParams.get('file'));
  if (!article) throw new Refusal(404, 'Article not found');
  return json(article);
}

/**
 * Storage use is the UTF-8 length of chats and images written as JSON, so "ü" counts as two bytes.
 * Pictures are held as base64 and weigh about a third more than the files sent.
 */
export const workspaceRoutes = [
  route('POST', '/api/support/tickets', openTicket),
  route('GET', '/api/user/usage', readUsage),
  route('GET', '/api/docs', readDocs),
  route('GET', '/api/storage-utilization', ({ data }) =>
    json({ usedBytes: Buffer.byteLength(toJson([data.conversations.all(), data.records.images.all()])) }),
  ),
  route('GET', '/api/user/credentials', () => json({ credentials: [] })),
];
