import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createMediaRun } from '@/api/media/runs';
import { galleryApi } from '@/api/media/storageClients';
import { queryClient } from '@/api/queryClient';
import { executeMediaTool } from '@/api/services/mediaTools';
import { deploySolution, executeTeamTool } from '@/api/services/workspace';
import { conversationQuery, conversationsQuery } from '@/api/sharedQueries';
import { deleteConversation, putRawDialog } from '@/api/storage/conversations';
import { sendChatMessage } from '@/api/streaming/chatEndpoints';
import type { ChatSendRequest } from '@/core/chat-turn/requestTypes';
import { scriptPortal, type SentRequest } from '@/testing/scriptedPortal';
import { apiRequest } from './apiRequest';
import { reportPortalReachable } from './networkStatus';
import { postJson } from './postJson';
import { startWork } from './startWork';

beforeEach(() => {
  vi.useFakeTimers();
  reportPortalReachable();
});
afterEach(() => {
  queryClient.clear();
  vi.useRealTimers();
});

/** What has become of a request after `ms`. */
async function outcomeAfter(ms: number, request: Promise<unknown>): Promise<unknown> {
  let outcome: unknown = 'pending';
  request.then(
    (answer) => (outcome = answer),
    (error: Error) => (outcome = error.name),
  );
  await vi.advanceTimersByTimeAsync(ms);
  return outcome;
}

test.each([
  ['a write', () => deleteConversation('c'), ['TimeoutError']],
  [
    'a cached read',
    () => queryClient.fetchQuery({ ...conversationsQuery, retry: queryClient.getDefaultOptions().queries?.retry }),
    ['TimeoutError'],
  ],
  ['a change to a gallery', () => galleryApi.deleteGallery('g'), ['TimeoutError']],
  ['a sign-in', () => postJson('https://portal.example/login', {}), ['TimeoutError']],
  ['a deployment', () => deploySolution('s'), ['pending', 'pending', 'LostResponseError']],
  ["a team member's review", () => executeTeamTool({}), ['pending', 'pending', 'LostResponseError']],
  ['a media run', () => createMediaRun('music', {}), ['pending', 'LostResponseError']],
  [
    "an answer's media call",
    () => executeMediaTool({ toolName: 't', payload: {}, origin: { conversationId: 'c' } }),
    ['pending', 'LostResponseError'],
  ],
])('%s at a silent portal is sent once, and given up in time', async (_, startRequest, outcomes) => {
  const sent = scriptPortal(() => new Promise(() => {}));
  const request = startRequest();
  // After 35 s, a bit more than two minutes, and a bit more than ten.
  for (const [index, outcome] of outcomes.entries()) {
    expect(await outcomeAfter([35_000, 90_000, 480_000][index]!, request)).toBe(outcome);
  }
  expect(sent).toHaveLength(1);
});

const sendPrompt = (prompt: string) => sendChatMessage({ prompt, messages: [] } as unknown as ChatSendRequest);

test.each([
  ['a short message', () => sendPrompt('Hi'), 29_990, 20],
  ['a message with a long document', () => sendPrompt('x'.repeat(300_000)), 85_000, 10_000],
  ['the same amount of Cyrillic letters', () => sendPrompt('ж'.repeat(150_000)), 85_000, 10_000],
  ['a long chat', () => putRawDialog('c', { title: 'x'.repeat(300_000) }), 85_000, 10_000],
])('%s has the time that a weak line takes for it', async (_, startRequest, enoughMs, moreMs) => {
  scriptPortal(() => new Promise(() => {}));
  const request = startRequest();
  expect(await outcomeAfter(enoughMs, request)).toBe('pending');
  expect(await outcomeAfter(moreMs, request)).toBe('TimeoutError');
});

test('an answer may take any time while its pieces keep coming', async () => {
  const bytes = [...new TextEncoder().encode('"ä"')];
  const body = new ReadableStream({
    async pull(stream) {
      await new Promise((resolve) => setTimeout(resolve, 20_000));
      if (bytes.length > 0) stream.enqueue(Uint8Array.from(bytes.splice(0, 1)));
      else stream.close();
    },
  });
  scriptPortal(() => new Response(body));
  expect(await outcomeAfter(120_000, apiRequest('/x'))).toBe('ä');
});

test.each([
  ['a portal', () => new Response(null, { status: 404 }), undefined, true],
  [
    'a portal that says it in plain text',
    ({ path }: SentRequest) =>
      path === '/api/config/public' ? Response.json({}) : new Response('No', { status: 404 }),
    undefined,
    true,
  ],
  ['a proxy without a portal', () => new Response('No', { status: 404 }), 'ApiError', false],
])('whether the 404 of %s means that a chat is deleted, and the index stale', async (_, answer, outcome, isStale) => {
  scriptPortal(answer);
  queryClient.setQueryData(conversationsQuery.queryKey, []);
  expect(await outcomeAfter(0, deleteConversation('c'))).toBe(outcome);
  expect(await outcomeAfter(5000, queryClient.fetchQuery(conversationQuery('c')))).toBe('ApiError');
  expect(queryClient.getQueryState(conversationsQuery.queryKey)?.isInvalidated).toBe(isStale);
});

test.each([
  ['a broken connection', () => Promise.reject(new TypeError('Failed to fetch')), 'LostResponseError'],
  ['silence', () => new Promise<never>(() => {}), 'LostResponseError'],
  ["a proxy's page", () => new Response('<html>', { status: 504 }), 'LostResponseError'],
  ["the portal's refusal", () => Response.json({ error: 'The provider is away' }, { status: 502 }), 'ApiError'],
])('after %s, started work ends with %s', async (_, answer, outcome) => {
  const sent = scriptPortal(answer);
  expect(await outcomeAfter(61_000, startWork('/x', {}, 60_000))).toBe(outcome);
  expect(sent).toHaveLength(1);
});
