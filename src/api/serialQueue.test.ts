import { expect, test } from 'vitest';
import { wait } from '@/platform/wait';
import { createSerialQueue } from './serialQueue';

test('tasks of one key run one at a time, also one that joins late; other keys do not wait', async () => {
  const queue = createSerialQueue();
  const second = Promise.withResolvers<void>();
  const ended: string[] = [];
  const run = (key: string, name: string, until?: Promise<void>) =>
    queue.run(key, async () => {
      await until;
      ended.push(name);
    });

  const first = run('a', 'first');
  void run('a', 'second', second.promise);
  await first;
  await wait(0);
  void run('a', 'third');
  await run('b', 'other');
  expect(ended).toEqual(['first', 'other']);

  second.resolve();
  await queue.settled('a');
  expect(ended).toEqual(['first', 'other', 'second', 'third']);
});

test('a failure rejects its own task alone', async () => {
  const queue = createSerialQueue();
  const failed = queue.run('a', () => Promise.reject(new Error('refused')));
  const settled = queue.settled('a');
  const next = queue.run('a', async () => 'saved');

  await expect(failed).rejects.toThrow('refused');
  await expect(settled).resolves.toBeUndefined();
  await expect(next).resolves.toBe('saved');
});

test('reads share one that still waits, but never one that has started or lies before a write', async () => {
  const queue = createSerialQueue();
  const answer = Promise.withResolvers<void>();
  let reads = 0;
  const read = () =>
    queue.read('a', async () => {
      const number = ++reads;
      await answer.promise;
      return number;
    });

  const together = [read(), read()];
  await wait(0);
  const afterStart = [read(), read()];
  void queue.run('a', async () => {});
  const afterWrite = read();
  answer.resolve();

  expect(await Promise.all([...together, ...afterStart, afterWrite])).toEqual([1, 1, 2, 2, 3]);
});
