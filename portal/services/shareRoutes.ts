import { randomUUID } from 'node:crypto';
import { hashPassword } from '../auth/secrets.ts';
import { json, NO_CONTENT, Refusal } from '../http/reply.ts';
import { requireOneOf, requireText, route, type SignedInCall } from '../http/route.ts';
import { requireConversation } from '../storage/conversationWrites.ts';
import { isoNow } from '../values.ts';

function createShare({ data, body }: SignedInCall) {
  const shareType = requireOneOf(body, 'shareType', ['private', 'public']);
  const conversation = requireConversation(data, requireText(body, 'conversationId'));
  const expiresAt = body.expiresAt === undefined ? undefined : requireText(body, 'expiresAt');
  if (expiresAt !== undefined && !(Date.parse(expiresAt) > Date.now())) {
    throw new Refusal(400, '"expiresAt" must be a time in the future');
  }
  const passwordHash = body.password === undefined ? undefined : hashPassword(requireText(body, 'password'));
  const share = {
    id: randomUUID(),
    secretUuid: randomUUID(),
    shareType,
    conversationId: conversation.id,
    title: conversation.title,
    createdAt: isoNow(),
    expiresAt,
    hasPassword: passwordHash !== undefined,
  };
  data.records.shares.set(share.id, { ...share, passwordHash });
  return json(share, 201);
}

export const shareRoutes = [
  route('POST', '/api/share', createShare),
  route('DELETE', '/api/share/:id', ({ data, id }) => {
    if (!data.records.shares.delete(id)) throw new Refusal(404, 'Share not found');
    return NO_CONTENT;
  }),
];
