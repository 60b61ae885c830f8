import { QueryClient } from '@tanstack/react-query';
import { expect, onTestFinished, test, vi } from 'vitest';
import { queryKeys } from '@/api/queryKeys';
import { emptyMediaRunsSnapshot } from '@/core/media/runs/mediaRun';
import { fakeAnnouncer } from '@/platform/announcer/announcer.fake';
import { signedInPortal } from '@/testing/signedInPortal';
import { createRunHolder, type CachedRuns } from './createRunHolder';

async function openHolder() {
  const { control } = await signedInPortal({ seed: 'empty' });
  const cache = new QueryClient();
  const holder = createRunHolder(cache);
  const close = holder.subscribe(() => {});
  onTestFinished(close);
  await vi.waitFor(() => expect(control.media.openStreams()).toBe(1));
  const poll = (...ids: string[]) =>
    cache.setQueryData(queryKeys.mediaRuns, {
      ...emptyMediaRunsSnapshot,
      isPolled: true,
      image: ids.map((id) => ({ id, type: 'image', status: 'processing' })),
    });
  return { control, cache, holder, close, poll };
}

test('a run that a poll lacks stays while polls bring nothing new, and goes with the next record of any run', async () => {
  const { control, holder, poll } = await openHolder();
  poll('lost', 'kept');
  poll('kept');
  poll('kept');
  expect(holder.getRuns().image).toMatchObject([{ id: 'kept' }, { id: 'lost' }]);
  const [kept] = holder.getRuns().image;

  control.media.putRun({ type: 'video' });
  await vi.waitFor(() => expect(holder.getRuns()).toMatchObject({ image: [{ id: 'kept' }], video: [{}] }));
  expect(holder.getRuns().image[0]).toBe(kept);
});

test('a completed run stays completed and makes its library stale; stream records alone do not count as a polled list', async () => {
  const { control, cache, holder, close } = await openHolder();
  const libraries = [
    queryKeys.mediaLibrary('image'),
    queryKeys.mediaLibraryFull('image'),
    queryKeys.mediaLibrary('video'),
  ];
  for (const key of libraries) cache.setQueryData(key, []);
  control.switchOn('run-event-without-id');
  control.switchOn('run-event-goes-back');
  control.media.putRun({});
  control.media.finishRuns();
  control.media.putRun({ type: 'video' });

  await vi.waitFor(() => expect(holder.getRuns()).toMatchObject({ image: [{ status: 'completed' }], video: [{}] }));
  expect(libraries.map((key) => cache.getQueryState(key)?.isInvalidated)).toEqual([true, true, false]);
  expect(cache.getQueryData<CachedRuns>(queryKeys.mediaRuns)?.isPolled).toBeUndefined();
  close();
  await vi.waitFor(() => expect(control.media.openStreams()).toBe(0));
});

test('the end of a run is announced once, also by two lists', async () => {
  const { control, cache } = await openHolder();
  onTestFinished(createRunHolder(cache).subscribe(() => {}));
  await vi.waitFor(() => expect(control.media.openStreams()).toBe(2));
  control.media.putRun({ status: 'completed' });
  const ids = [control.media.putRun({ type: 'music' }), control.media.putRun({ type: 'video' })];
  const statusOf = (id: string) =>
    cache.getQueryData<CachedRuns>(queryKeys.mediaRuns)?.music.find((run) => run.id === id)?.status;
  await vi.waitFor(() => expect(statusOf(ids[0]!)).toBe('processing'));
  control.media.finishRuns();
  await vi.waitFor(() => expect(fakeAnnouncer.announced).toHaveLength(2));
  const failing = control.media.putRun({});
  control.media.putRun({ id: failing, status: 'failed' });
  await vi.waitFor(() => expect(fakeAnnouncer.announced.slice(2)).toEqual(['Generation failed']));
  expect(fakeAnnouncer.announced.slice(0, 2).toSorted()).toEqual(['Track finished', 'Video finished']);
});
