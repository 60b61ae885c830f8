import { randomUUID } from 'node:crypto';
import { json, NO_CONTENT, Refusal, type Reply } from '../http/reply.ts';
import { requireText, route, type SignedInCall } from '../http/route.ts';
import { isoNow, omit, pick, textOrEmpty } from '../values.ts';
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

/** By method and the query's `type`. */
const operations: Record<string, (call: SignedInCall) => Reply> = {
  'GET settings': ({ data }) => json(data.settings),
  'POST settings': ({ data, body }) => {
    data.settings = { ...omit(body, ['encryptionConfig']), ...pick(data.settings, SERVER_SETTINGS) };
    return json(data.settings);
  },

  'GET index': ({ data }) => json({ conversations: data.conversations.all().map(toIndexRow) }),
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
  'GET agent': ({ data, portal }) => {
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
