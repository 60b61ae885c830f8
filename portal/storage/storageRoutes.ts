import { randomUUID } from 'node:crypto';
import { json, NO_CONTENT, Refusal, type Reply } from '../http/reply.ts';
import { requireText, route, type SignedInCall } from '../http/route.ts';
import { isoNow, omit, pick, textOrEmpty, type JsonRecord } from '../values.ts';
import type { RecordKind } from './AccountData.ts';
import { toFlatConversation, toIndexRow } from './conversationForms.ts';
import {
  createConversation,
  patchConversation,
  replaceConversation,
  requireConversation,
} from './conversationWrites.ts';

/** Settings that a save can neither change nor drop. */
const SERVER_SETTINGS = ['encryptionConfig', 'defaultMediaGenerationTools'];

function namedConversation({ data, url }: SignedInCall) {
  return requireConversation(data, requireText(Object.fromEntries(url.searchParams), 'id'));
}

function namedRecord({ data, url }: SignedInCall, kind: RecordKind) {
  const record = data.records[kind].get(url.searchParams.get('id') ?? '');
  if (!record) throw new Refusal(404, 'Document not found');
  return json(record);
}

/** By method and the query's `type`. */
const operations: Record<string, (call: SignedInCall) => Reply> = {
  'GET settings': ({ data }) => json(data.settings),
  'POST settings': ({ data, body }) => {
    data.settings = { ...omit(body, ['encryptionConfig']), ...pick(data.settings, SERVER_SETTINGS) };
    return json(data.settings);
  },

  'GET index': ({ data, headers }) => {
    if (headers['x-user-data-export'] !== '1') return json({ conversations: data.conversations.all().map(toIndexRow) });
    const ids = (records: JsonRecord[]) => records.map(({ id }) => ({ id }));
    const { agents, 'multi-dialogs': multiDialogs } = data.records;
    return json({
      dialogs: ids(data.conversations.all()),
      multiDialogs: ids(multiDialogs.all()),
      agents: ids(agents.all()),
    });
  },
  'GET dialog': (call) => {
    const conversation = namedConversation(call);
    return json(call.url.searchParams.get('raw') === 'true' ? conversation : toFlatConversation(conversation));
  },
  'POST dialog': ({ data, body }) => json({ id: createConversation(data, body).id }),
  'PUT dialog': (call) => json({ id: replaceConversation(call.data, namedConversation(call).id, call.body).id }),
  'PATCH dialog': (call) => json(toFlatConversation(patchConversation(call.data, namedConversation(call), call.body))),
  'DELETE dialog': (call) => {
    const { id } = namedConversation(call);
    call.portal.turns.find(call.data, id)?.stop();
    call.data.conversations.delete(id);
    return NO_CONTENT;
  },

  'GET multi-dialog-index': ({ data }) => json({ items: data.records['multi-dialogs'].all() }),
  'GET mcp-servers': ({ data }) => json({ servers: data.records['mcp-servers'].all() }),
  'GET share': ({ data }) => json(data.records.shares.all().map((share) => omit(share, ['passwordHash']))),
  'GET multi-dialog': (call) => namedRecord(call, 'multi-dialogs'),
  'GET agent': (call) => {
    const { data, portal, url } = call;
    if (url.searchParams.has('id')) return namedRecord(call, 'agents');
    const items = data.records.agents.all();
    return json(portal.faults.take('agents-bare-list') ? items : { items });
  },
  'POST agent': ({ data, body }) => {
    const agent = { ...body, id: textOrEmpty(body.id) || randomUUID(), last_modified_timestamp: isoNow() };
    data.records.agents.set(agent.id, agent);
    return json(agent);
  },
};

export const storageRoutes = ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'].map((method) =>
  route(method, '/api/storage', (call) => {
    const type = call.url.searchParams.get('type') ?? '';
    const operation = operations[`${method} ${type}`];
    if (!operation) throw new Refusal(400, `The storage has no ${method} for the type "${type}"`);
    return operation(call);
  }),
);
