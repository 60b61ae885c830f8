/*
 * Starts, streams, reports and stops the answers of a conversation. A post validates the body,
 * settles the previous turn, stores the question and starts a new turn, then replies at once. The
 * other routes look that turn up by conversation id to follow it, read its status or stop it.
 */
import { json, Refusal } from '../http/reply.ts';
import { route, type SignedInCall } from '../http/route.ts';
import { AUTO_CHOICE, modelReference } from '../seed/models.ts';
import { createConversation, requireConversation } from '../storage/conversationWrites.ts';
import { copyJson } from '../toJson.ts';
import { isoNow, NO_FOLDER, recordOrEmpty } from '../values.ts';
import { placeMessage } from './placeMessage.ts';
import { readChatRequest } from './readChatRequest.ts';
import { streamTurn } from './streamTurn.ts';

function beginTurn({ portal, data, body }: SignedInCall) {
  const request = readChatRequest(body);
  const { conversationId, modelId } = request;
  // Only an explicit false creates the conversation. Otherwise `requireConversation` below decides
  // about an unknown id.
  if (body.hasPersistedRecord === false && !data.conversations.get(conversationId)) {
    createConversation(data, { dialog: [], dialogFolder: body.folderId ?? NO_FOLDER }, conversationId);
  }
  // One turn at a time: an answer that still runs is kept as far as it got, and the new message follows it.
  // The trial on a copy keeps a request that will be refused from stopping that answer.
  const previous = portal.turns.find(data, conversationId);
  if (previous && previous.endedAt === undefined) {
    placeMessage(copyJson(requireConversation(data, conversationId)), request);
  }
  // Also called for a turn that has ended, whose answer may still be waiting to be stored. It must
  // come before the copy below, or saving that copy would drop the answer.
  previous?.settle();

  const conversation = copyJson(requireConversation(data, conversationId));
  const question = placeMessage(conversation, request);
  const now = isoNow();
  // 'user' is only the default source, as the stored metadata is spread over it, while `llm_state`
  // comes last and wins.
  data.saveConversation({
    ...conversation,
    model: modelReference(modelId),
    metadata: { source: 'user', ...recordOrEmpty(conversation.metadata), llm_state: 'processing' },
    last_modified_timestamp: now,
    last_user_activity_timestamp: now,
  });

  // The conversation keeps 'auto' as its choice, but the turn needs the model that stands for it.
  const model = modelReference(modelId === 'auto' ? AUTO_CHOICE : modelId);
  // Starts after the save, because storing the answer looks the question up by its id.
  portal.turns.start({ data, conversationId, questionId: question.nodeId, model }, question, request.mediaToolIds);
  return json({ conversationId }, 202);
}

function requireTurn({ portal, data, id }: SignedInCall) {
  const turn = portal.turns.find(data, id);
  if (!turn) throw new Refusal(404, 'No answer is known for this conversation');
  return turn;
}

export const chatRoutes = [
  route('POST', '/api/chat', beginTurn),
  route('POST', '/api/sse/conversation/:id', (call) => {
    // Looked up before the stream is returned, so that a missing turn is still answered with a
    // plain 404.
    const turn = requireTurn(call);
    return { stream: (events) => streamTurn(turn, events, call.portal.faults) };
  }),
  route('GET', '/api/streaming-status/:id', (call) => json(requireTurn(call).statusRecord())),
  route('DELETE', '/api/streaming-status/:id', (call) => {
    if (!requireTurn(call).stop()) throw new Refusal(404, 'No answer is running');
    return json({ success: true });
  }),

  // Messages never wait here (see `beginTurn`), so the queue is always empty.
  route('GET', '/api/chat/queue/:id', () => json({ messages: [] })),
  route('DELETE', '/api/chat/queue/:id', () => json({ success: true, removed: 0 })),
  route('DELETE', '/api/chat/queue/:id/:message', () => json({ success: true, removed: 0 })),
];
