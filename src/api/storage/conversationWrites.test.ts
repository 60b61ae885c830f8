import { expect, onTestFinished, test, vi } from 'vitest';
import { runSessionEndCleanups } from '@/api/session/sessionCleanup';
import { failureText } from '@/i18n/failureText';
import { wait } from '@/platform/wait';
import { jsonAnswer, scriptPortal } from '@/testing/scriptedPortal';
import {
  fetchRawDialog,
  fetchRawDialogForWrite,
  patchConversation,
  patchConversationModel,
  putRawDialog,
} from './conversations';
import { dialogWriteUnderWay, holdDialog, queueConversationWrite, queueDialogWrite } from './conversationWrites';

test('whole-document writes wait for all turns of their conversation, a turn only for the write under way', async () => {
  const log: string[] = [];
  const write = (id: string, name: string) => queueDialogWrite(id, () => wait(20).then(() => log.push(name)));
  const releaseFirst = holdDialog('a');
  const writes = [write('a', 'one'), write('a', 'two')];
  await dialogWriteUnderWay('a');
  const releaseSecond = holdDialog('a');
  releaseFirst();
  await write('b', 'elsewhere');
  expect(log).toEqual(['elsewhere']);

  releaseSecond();
  await wait(0);
  const releaseThird = holdDialog('a');
  await dialogWriteUnderWay('a');
  await wait(40);
  expect(log).toEqual(['elsewhere', 'one']);
  releaseThird();
  await Promise.all(writes);
  expect(log).toEqual(['elsewhere', 'one', 'two']);
});

/** A stored document whose first write arrives late. */
function documentWithSlowFirstWrite() {
  const server = { stored: { title: 'Old' } as object, writes: 0 };
  scriptPortal(async ({ method, body }) => {
    if (method !== 'GET' && server.writes++ === 0) await wait(40);
    if (method !== 'GET') server.stored = { ...(method === 'PATCH' && server.stored), ...(body as object) };
    return jsonAnswer(server.stored);
  });
  return server;
}

test('a slow PUT does not overwrite a rename that was made meanwhile', async () => {
  const server = documentWithSlowFirstWrite();
  const put = queueDialogWrite('a', async () => putRawDialog('a', await fetchRawDialog('a')));
  await vi.waitFor(() => expect(server.writes).toBe(1), { interval: 1 });
  await Promise.all([put, patchConversation('a', { title: 'New' })]);
  expect(server.stored).toMatchObject({ title: 'New' });
});

test('of two quick model choices the second stays stored, also during a turn', async () => {
  const server = documentWithSlowFirstWrite();
  const release = holdDialog('a');
  const waiting = queueDialogWrite('a', async () => undefined);
  await Promise.all(['one', 'two'].map((id) => patchConversationModel('a', { id, name: id })));
  expect(server.stored).toMatchObject({ model: { id: 'two' } });
  release();
  await waiting;
});

test('a whole-document write steps back when a turn began while it waited in the queue', async () => {
  const write = vi.fn(async () => undefined);
  const patch = queueConversationWrite('a', () => wait(20));
  const written = queueDialogWrite('a', write);
  await wait(0);
  const release = holdDialog('a');
  await patch.then(() => wait(5));
  expect(write).not.toHaveBeenCalled();
  release();
  await written;
  expect(write).toHaveBeenCalledOnce();
});

test.each([
  ["another device's answer is made once it has ended", 'streaming', 3, ['Old', 'Branch 2']],
  ["another device's answer is refused after a minute", 'completed', Infinity, ['Old', 'Old']],
  ['what a restarted portal has left of an answer is made', null, Infinity, ['Branch 2', 'Branch 2']],
])('a write that meets %s, and holds up no PATCH', async (_name, status, busyReads, [titleAtOnce, title]) => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const server = { title: 'Old', reads: 0, patches: 0 };
  scriptPortal(({ method, path, body }) => {
    if (path.startsWith('/api/streaming-status/')) return jsonAnswer({ status }, status ? 200 : 404);
    if (method === 'PATCH') server.patches += 1;
    if (method === 'PUT') Object.assign(server, body);
    const llmState = method === 'GET' && server.reads++ < busyReads ? 'processing' : 'complete';
    return jsonAnswer({ title: server.title, metadata: { llm_state: llmState } });
  });
  const write = () => fetchRawDialogForWrite('a').then((raw) => putRawDialog('a', { ...raw, title: 'Branch 2' }));
  const written = queueDialogWrite('a', write).catch((error: unknown) => failureText(error, ''));
  await vi.advanceTimersByTimeAsync(500);
  await patchConversation('a', { starred: true });
  expect([server.patches, server.title]).toEqual([1, titleAtOnce]);
  await vi.advanceTimersByTimeAsync(70_000);
  expect([server.title, await written]).toEqual([
    title,
    title === 'Old' ? expect.stringContaining('another device') : undefined,
  ]);
});

test('the end of the session drops a waiting write', async () => {
  const write = vi.fn(async () => undefined);
  holdDialog('a');
  const refused = expect(queueDialogWrite('a', write)).rejects.toThrow('session ended');
  await runSessionEndCleanups();
  await refused;
  expect(write).not.toHaveBeenCalled();
});
