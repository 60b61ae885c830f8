import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { runAccountChangeCleanups, runSessionEndCleanups } from '@/api/session/sessionCleanup';
import { deleteSession } from '@/api/session/tokenStore';
import { useConversations } from '@/api/sharedQueries';
import { useSessionRestore } from '@/chat/opening/useSessionRestore';
import { useOpenChat } from '@/chat/view/useOpenChat';
import { saveLastConversationId } from '@/platform/keyValueStore/lastConversation';
import { useAppStore } from '@/state/useAppStore';
import { stubEndpoints } from '@/testing/stubEndpoints';
import { retryInitialQueries } from './retryInitialQueries';

const ANSWERS = {
  'GET /api/storage?type=index': [{ id: 'a', title: 'A' }],
  'GET /api/storage?type=settings': { restoreLastConversationOnReload: true },
  'POST /api/storage?type=settings': {},
  'GET /api/storage?type=dialog&id=a': { id: 'a', messages: [{ role: 'user', content: 'Hello' }] },
  'GET /api/config/public': { defaultModel: 'grok-4.5' },
  'GET /api/models': [],
  'GET /api/plugins': [],
};

const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

/** Starts the app's chat while the portal answers requests that match `broken` with a 503. */
async function start(broken: RegExp) {
  let isBroken = true;
  const answerTo = ([request, answer]: [string, unknown]) => {
    const respond = () => (isBroken && broken.test(request) ? new Response('', { status: 503 }) : answer);
    return [request, respond] as const;
  };
  const sent = stubEndpoints(Object.fromEntries(Object.entries(ANSWERS).map(answerTo)));
  await saveLastConversationId('a');
  onTestFinished(retryInitialQueries());
  const { result } = renderHook(
    () => {
      useSessionRestore();
      return { chat: useOpenChat(), list: useConversations() };
    },
    { wrapper: ({ children }) => <QueryClientProvider client={queryClient}>{children}</QueryClientProvider> },
  );
  return {
    screen: result,
    recover: () => void (isBroken = false),
    reads: (part: string) => sent.filter(({ method, path }) => method === 'GET' && path.includes(part)).length,
  };
}

beforeEach(async () => {
  vi.useFakeTimers();
  queryClient.clear();
  useAppStore.setState(useAppStore.getInitialState());
  await Promise.all([runSessionEndCleanups(), runAccountChangeCleanups()]);
});
afterEach(() => void vi.useRealTimers());

test.each([
  ['the whole portal', /./],
  ['the list', /index/],
  ['the settings', /settings/],
  ['the open chat', /dialog/],
  ['the configuration', /config/],
])('once %s answers again, the app is as after a good start', async (_name, broken) => {
  const { screen, recover, reads } = await start(broken);
  await pass(8000);
  recover();
  await pass(9000);
  expect(screen.current).toMatchObject({
    chat: { conversationId: 'a', messages: [{ content: 'Hello' }], defaultModelId: 'grok-4.5' },
    list: { data: [{ id: 'a' }] },
  });
  expect(queryClient.getQueryData(queryKeys.pluginsCatalog)).toEqual([]);
  // What came at once is not read again.
  if (!broken.test('GET /api/models')) expect(reads('models')).toBe(1);
});

test('a portal that stays away is asked ever less often until the sign-out, and the error does not flicker', async () => {
  const { screen, reads } = await start(/./);
  await pass(2000);
  const { error } = screen.current.list;
  let hasChanged = false;
  const stop = queryClient.getQueryCache().subscribe(() => (hasChanged ||= screen.current.list.error !== error));
  await pass(58_000);
  stop();
  expect([error?.message, hasChanged]).toEqual(['Request failed with status 503', false]);
  expect(reads('index')).toBe(7);

  await act(deleteSession);
  await pass(60_000);
  expect(reads('index')).toBe(7);
});
