import { isNotFound } from '@/api/client/ApiError';
import { apiRequest, rawApiRequest } from '@/api/client/apiRequest';
import { withIdleTimeout } from '@/api/client/idleTimeout';
import { withTotalTimeout } from '@/api/client/withTotalTimeout';
import { buildChatRequestBody } from '@/core/chat-turn/buildChatRequestBody';
import type { ChatSendRequest } from '@/core/chat-turn/requestTypes';
import { buildStreamingStatusPath } from '@/core/streaming/streamingPaths';
import { readStreamingStatus } from '@/core/streaming/streamingStatus';
import type { StreamingStatus } from '@/core/streaming/types';
import { asRecord, isRecord, nonBlankText } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import { stringifyJson } from '@/core/values/stringifyJson';

const ACCEPTED = 202;

/** A 404 means that the server has no turn for the conversation, which is a valid answer. */
async function unlessNotFound<T>(request: Promise<T>, instead: T): Promise<T> {
  try {
    return await request;
  } catch (error) {
    if (isNotFound(error)) return instead;
    throw error;
  }
}

/** A long message has more time than a short one, until `stopped` aborts. */
export async function sendChatMessage(
  request: ChatSendRequest,
  stopped?: AbortSignal,
): Promise<{ conversationId?: string }> {
  const body = stringifyJson(buildChatRequestBody(request));
  async function send(signal: AbortSignal): Promise<{ status: number; text: string }> {
    const response = await rawApiRequest('/api/chat', { method: 'POST', body, signal });
    // With a 202 the message is stored, whatever becomes of the body: a failure here would invite sending it twice.
    return { status: response.status, text: await response.text().catch(() => '') };
  }
  const { status, text } = await withIdleTimeout(send, { body, unwanted: stopped });
  if (status !== ACCEPTED) throw new Error(text || `Unexpected chat response status ${status}`);
  return { conversationId: nonBlankText(asRecord(parseJson(text))?.conversationId) };
}

export async function fetchStreamingStatus(
  conversationId: string,
  signal?: AbortSignal,
): Promise<StreamingStatus | null> {
  const answer = await unlessNotFound(apiRequest(buildStreamingStatusPath(conversationId), { signal }), null);
  return isRecord(answer) ? readStreamingStatus(answer) : null;
}

/** False when no turn was running. */
export function cancelChatStream(conversationId: string): Promise<boolean> {
  const path = buildStreamingStatusPath(conversationId);
  const request = withTotalTimeout((signal) => rawApiRequest(path, { method: 'DELETE', signal }));
  return unlessNotFound(
    request.then(() => true),
    false,
  );
}

export const chatQueuePath = (conversationId: string) => `/api/chat/queue/${encodeURIComponent(conversationId)}`;

/** @public */
export function fetchQueueStatus(conversationId: string): Promise<unknown> {
  return apiRequest(chatQueuePath(conversationId));
}

/** @public */
export async function removeQueuedMessage(conversationId: string, messageId: string): Promise<void> {
  await apiRequest(`${chatQueuePath(conversationId)}/${encodeURIComponent(messageId)}`, { method: 'DELETE' });
}

/** Drops the messages that wait behind a turn, before the conversation branches. Never fails. */
export async function flushBranchingQueue(conversationId: string, operation = 'edit/regenerate'): Promise<void> {
  const body = JSON.stringify({ reason: `branching operation (${operation})` });
  const flush = (signal: AbortSignal) =>
    rawApiRequest(chatQueuePath(conversationId), { method: 'DELETE', body, signal });
  await withTotalTimeout(flush).catch(() => undefined);
}
