import { beforeEach, expect, test } from 'vitest';
import {
  awaitMaterializeDraftIfInFlight,
  resetMaterializeDraftGateForTests,
  trackMaterializeDraftInFlight,
} from './materializeDraftGate';

beforeEach(resetMaterializeDraftGateForTests);

test('a failure reaches exactly one waiter, also a late one', async () => {
  await trackMaterializeDraftInFlight(Promise.reject(new Error('Offline')));
  await expect(awaitMaterializeDraftIfInFlight()).rejects.toThrow('Offline');
  await expect(awaitMaterializeDraftIfInFlight()).resolves.toBeUndefined();
});

test('the end of an older operation leaves the gate shut for the newer one', async () => {
  const older = trackMaterializeDraftInFlight(Promise.resolve());
  void trackMaterializeDraftInFlight(new Promise((_, reject) => setTimeout(() => reject(new Error('Late')))));
  await older;
  const waiters = await Promise.allSettled([awaitMaterializeDraftIfInFlight(), awaitMaterializeDraftIfInFlight()]);
  expect(waiters.map(({ status }) => status)).toEqual(['rejected', 'fulfilled']);
});
