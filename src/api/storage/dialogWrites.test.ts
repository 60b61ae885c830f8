import { expect, test, vi } from 'vitest';
import { runSessionEndCleanups } from '@/api/session/sessionCleanup';
import { wait } from '@/platform/wait';
import { dialogWriteUnderWay, holdDialog, queueDialogWrite } from './dialogWrites';

test('writes wait for every turn of their conversation, in order; a request only for the one under way', async () => {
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

test('the end of the session drops a waiting write', async () => {
  const write = vi.fn(async () => undefined);
  holdDialog('a');
  const refused = expect(queueDialogWrite('a', write)).rejects.toThrow('session ended');
  await runSessionEndCleanups();
  await refused;
  expect(write).not.toHaveBeenCalled();
});
