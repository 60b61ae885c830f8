import { expect, test } from 'vitest';
import { runExclusive } from './runExclusive';

test('a second tap is refused, and a failure frees the flag', async () => {
  const flag = { current: false };
  const busy: boolean[] = [];
  const tap = (task: () => Promise<void>) => runExclusive(flag, task, (isBusy) => busy.push(isBusy));

  const first = tap(() => Promise.reject(new Error('No')));
  const second = tap(async () => undefined);
  await expect(first).rejects.toThrow('No');
  expect(await second).toBe(false);
  expect(busy).toEqual([true, false]);
  expect(await tap(async () => undefined)).toBe(true);
});
