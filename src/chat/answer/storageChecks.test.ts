import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { normalizeStoredConversation } from '@/api/storage/normalizeStoredConversation';
import { answer, user } from '@/core/messages/messages.fixtures';
import type { ChatMessage } from '@/core/messages/types';
import { pollConversationUntilSaveVerified, reloadUntilInterrupted } from './storageChecks';

const stopped = (text: string) => answer(text, { durableStreamingStatus: 'interrupted' });

/** The reader returns the lists in turn and then the last one again; null is a failed read. */
async function run<T>(
  lists: (ChatMessage[] | null)[],
  check: (read: Parameters<typeof reloadUntilInterrupted>[0]) => Promise<T>,
) {
  const start = Date.now();
  const times: number[] = [];
  const result = check(async (id) => {
    const messages = lists[Math.min(times.length, lists.length - 1)];
    times.push(Date.now() - start);
    if (!messages) throw new Error('offline');
    return normalizeStoredConversation({ messages }, id);
  });
  await vi.runAllTimersAsync();
  return { result: await result, times };
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('the completion check gives up after eight reads, ever further apart', async () => {
  const expected = [user('Q'), answer('A')];
  const { result, times } = await run([null, [user('Q'), answer('Other')]], (read) =>
    pollConversationUntilSaveVerified('id', expected, read),
  );
  expect(result).toBeNull();
  expect([times.length, times.slice(0, 5)]).toEqual([8, [0, 200, 500, 950, 1625]]);
});

test("after a stop, an earlier interrupted answer isn't taken for the stopped one", async () => {
  const question = user('Q2', { nodeId: 'q2' });
  const before = [user('Q1'), stopped('A1')];
  const { result, times } = await run([before, [...before, question], [...before, question, stopped('A2')]], (read) =>
    reloadUntilInterrupted(read, 'id', { question }),
  );
  expect([result?.messages.length, times]).toEqual([4, [0, 400, 800]]);
});

test('after a stop the fifth read is taken as it is, unless it fails', async () => {
  const reload = (lists: (ChatMessage[] | null)[]) => run(lists, (read) => reloadUntilInterrupted(read, 'id'));
  expect((await reload([null, null, null, null, [user('Q')]])).result?.messages).toHaveLength(1);
  expect((await reload([[user('Q')], null])).result).toBeNull();
});
