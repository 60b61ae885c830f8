import { randomUUID } from 'node:crypto';
import { json, Refusal } from '../http/reply.ts';
import { requireText, route, type SignedInCall } from '../http/route.ts';
import { isoNow, pick, textOrEmpty, type JsonRecord } from '../values.ts';

const TEXT_FIELDS = ['title', 'summary', 'contentMarkdown'];
const LIGHTWEIGHT_BODY_LENGTH = 200;

const isOrganizations = (entry: JsonRecord) => entry.libraryScope === 'organization' || Boolean(entry.organizationRoot);

function mayWrite(entry: JsonRecord): boolean {
  return entry.isShared
    ? ['write', 'delete', 'owner'].includes(textOrEmpty(entry.sharePermission))
    : !isOrganizations(entry);
}

function readCount(query: URLSearchParams, name: string): number | undefined {
  const text = query.get(name);
  if (text === null) return undefined;
  if (!/^\d+$/.test(text)) throw new Refusal(400, `"${name}" must be a whole number`);
  return Number(text);
}

function withShortBody(entry: JsonRecord): JsonRecord {
  return { ...entry, contentMarkdown: textOrEmpty(entry.contentMarkdown).slice(0, LIGHTWEIGHT_BODY_LENGTH) };
}

function listEntries({ data, url: { searchParams: query } }: SignedInCall) {
  const all = data.records.knowledge
    .all()
    .filter((entry) => query.get('includeShared') !== 'false' || !entry.isShared)
    .filter((entry) => query.get('includeOrganization') !== 'false' || !isOrganizations(entry));
  const start = readCount(query, 'offset') ?? 0;
  const end = start + (readCount(query, 'limit') ?? all.length);
  const page = all.slice(start, end);
  const entries = query.get('lightweight') === 'true' ? page.map(withShortBody) : page;
  return json({ entries, pagination: { hasMore: end < all.length } });
}

function createEntry({ data, body }: SignedInCall) {
  requireText(body, 'title');
  const entry = { ...body, entryId: randomUUID(), createdAt: isoNow(), updatedAt: isoNow() };
  data.records.knowledge.set(entry.entryId, entry);
  return json(entry, 201);
}

function changeEntry({ data, id, body }: SignedInCall) {
  const stored = data.records.knowledge.get(id);
  if (!stored) throw new Refusal(404, 'Entry not found');
  if (!mayWrite(stored)) throw new Refusal(403, 'You may not change this entry');

  const texts = pick(body, TEXT_FIELDS);
  const wrong = Object.keys(texts).find((field) => typeof texts[field] !== 'string');
  if (wrong) throw new Refusal(400, `"${wrong}" must be a text`);
  const entry = { ...stored, ...texts, updatedAt: isoNow() };
  requireText(entry, 'title');
  data.records.knowledge.set(id, entry);
  return json(entry);
}

export const knowledgeRoutes = [
  route('GET', '/api/knowledgebase/entries', listEntries),
  route('POST', '/api/knowledgebase/entries', createEntry),
  route('PATCH', '/api/knowledgebase/entries/:id', changeEntry),
];
