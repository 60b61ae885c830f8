import { expect, onTestFinished, test, vi } from 'vitest';
import type { InlineMediaRunState } from '@/core/media/inline/mediaRunState';
import { jsonAnswer, scriptPortal } from '@/testing/scriptedPortal';
import { followMediaRun } from './followMediaRun';

const working = (headers?: HeadersInit) => () =>
  jsonAnswer({ run: { status: 'processing', progress: 5 } }, 200, headers);
const done = () => jsonAnswer({ status: 'completed', imageId: 7, imageIds: ['i'], duration: '3' });
const refused = (status: number) => () => jsonAnswer({ error: 'Refused' }, status);
const lost = () => Promise.reject(new TypeError('Failed to fetch'));
const hanging = () => new Promise<never>(() => {});
const COMPLETED = { status: 'completed', imageId: 'i' };

async function follow(answers: (() => Response | Promise<Response>)[], stopAfterMs = 600_000) {
  vi.useFakeTimers({ now: 0 });
  onTestFinished(() => void vi.useRealTimers());
  const readAtSeconds: number[] = [];
  scriptPortal(() => answers[readAtSeconds.push(Date.now() / 1000) - 1]!());
  const stop = new AbortController();
  setTimeout(() => stop.abort(), stopAfterMs);
  let state: InlineMediaRunState | undefined;
  void followMediaRun('/api/image-runs/1', (next) => (state = next), stop.signal);
  await vi.runAllTimersAsync();
  return { readAtSeconds, state };
}

test.each([
  ['Retry-After', [working({ 'Retry-After': '5' }), working({ 'Retry-After': '0' }), done], [0, 5, 8], COMPLETED],
  ['a body that is no JSON', [() => new Response('<html>'), done], [0, 3], COMPLETED],
  ['an unknown status', [() => jsonAnswer({ status: 'queued' })], [0], { status: 'pending' }],
  ['a read that hangs', [hanging, done], [0, 32], COMPLETED],
  [
    'a response after three failures, which resets the count',
    [lost, refused(429), refused(503), working(), lost, done],
    [0, 2, 6, 14, 17, 19],
    COMPLETED,
  ],
  [
    'four failures and a refusal',
    [working(), lost, lost, lost, lost, refused(403)],
    [0, 3, 5, 9, 17, 18],
    { status: 'error', progress: 5, fetchError: 'Refused' },
  ],
  ['a long gap in the network', [lost, lost, lost, lost, lost, done], [0, 2, 6, 14, 15, 17], COMPLETED],
  ['a portal that is long away', Array(5).fill(refused(503)).concat(done), [0, 2, 6, 14, 15, 17], COMPLETED],
  ['404', [refused(404)], [0], { status: 'error', fetchError: 'not_found' }],
  ['403', [refused(403)], [0], { status: 'error', fetchError: 'Refused' }],
])('%s', async (_, answers, readAtSeconds, state) => {
  expect(await follow(answers)).toEqual({ readAtSeconds, state });
});

test('a stopped follower ignores the read under way and makes no other', async () => {
  const late = () => new Promise<Response>((resolve) => setTimeout(() => resolve(working()()), 2000));
  expect(await follow([late], 1000)).toEqual({ readAtSeconds: [0], state: undefined });
});
