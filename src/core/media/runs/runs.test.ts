import { expect, test } from 'vitest';
import { seededRandom } from '@/testing/unreliableNetwork';
import { createRetryParamsStore } from './createRetryParamsStore';
import { emptyMediaRunsSnapshot, mediaRunStatusRank, type MediaRun } from './mediaRun';
import { mergeMediaRunSnapshots } from './mergeMediaRunSnapshots';
import { extractRunId, normalizeMediaRunsSnapshotResponse } from './runAnswers';
import { createOrphanMissingCounts, flattenRuns, mergeFetchedSnapshot, mergeRun, parseMediaRunEvent } from './runFeed';
import { runPromptExcerpt } from './runRules';

const run = (id: string, status = 'processing', fields = {}): MediaRun => ({ id, type: 'image', status, ...fields });
const idsOf = (runs: MediaRun[]) => runs.map(({ id }) => id);

test('a running run stays through one list that lacks it; a finished one, or one with an output, goes at once', () => {
  const counts = new Map<string, number>();
  const held = [
    run('running'),
    run('failed', 'failed'),
    run('delivered', 'processing', { result: { image_id: 'i' } }),
    run('listed', 'completed'),
  ];
  const once = mergeMediaRunSnapshots([run('listed')], held, counts);
  expect(once).toEqual([run('listed'), run('running')]);
  expect(idsOf(mergeMediaRunSnapshots([run('listed')], once, counts))).toEqual(['listed']);
  expect(counts.size).toBe(0);
});

test.each([1, 2, 3, 4, 5])('no order of polls and stream records turns a run back or doubles it (seed %i)', (seed) => {
  const random = seededRandom(seed);
  const pick = <T>(values: T[]) => values[Math.floor(random() * values.length)] as T;
  const anyRun = () =>
    run(pick(['a', 'b', 'c', 'd']), pick(['pending', 'processing', 'processing', 'failed', 'completed']));
  const rankOf = (runs: MediaRun[], id: string) => mediaRunStatusRank(runs.find((held) => held.id === id)?.status);
  const counts = createOrphanMissingCounts();
  let held = emptyMediaRunsSnapshot;
  let seenSinceLastPoll: string[] = [];

  for (let step = 0; step < 500; step++) {
    if (random() < 0.5) {
      const record = anyRun();
      const before = held.image;
      held = mergeRun(held, record, counts);
      expect(rankOf(held.image, record.id)).toBe(Math.max(rankOf(before, record.id), rankOf([record], record.id)));
      seenSinceLastPoll.push(record.id);
    } else {
      const image = [anyRun(), anyRun()];
      held = mergeFetchedSnapshot({ ...emptyMediaRunsSnapshot, image }, held, counts);
      expect([...idsOf(image), ...seenSinceLastPoll]).toEqual(expect.arrayContaining(idsOf(held.image)));
      seenSinceLastPoll = idsOf(image);
    }
    expect(new Set(idsOf(held.image)).size).toBe(held.image.length);
  }
});

test.each([
  ['{"type":"images","id":7}', { type: 'image', id: '7', status: 'processing' }],
  [{ type: 'image' }, undefined],
  [{ type: 'model3d', id: 'a' }, undefined],
  ['heartbeat', undefined],
])('the event %j', (data, expected) => {
  expect(parseMediaRunEvent({ data })).toEqual(expected);
});

test.each(['video', 'videos'])('runs are read from "%s" and flattened newest first', (key) => {
  const runs = {
    [key]: [{ id: 1 }, 'noise', { id: 2, completedAt: '2026-01-02' }],
    music: [{ id: 3, createdAt: '2026-01-01' }],
  };
  const flat = flattenRuns(normalizeMediaRunsSnapshotResponse(runs));
  expect(flat.map(({ type, id }) => `${type} ${id}`)).toEqual(['video 2', 'music 3', 'video 1']);
});

test('a new run names its id in one of four places', () => {
  expect([{ run: { id: 5 }, id: 9 }, { taskId: 0 }, {}, undefined].map(extractRunId)).toEqual([
    '5',
    '0',
    undefined,
    undefined,
  ]);
});

test('an excerpt is one line of at most 96 characters', () => {
  const excerpts = ['a\n b', 'x'.repeat(96), 'x'.repeat(97), ''].map((prompt) =>
    runPromptExcerpt(run('id', 'failed', { prompt })),
  );
  expect(excerpts).toEqual(['a b', 'x'.repeat(96), `${'x'.repeat(93)}...`, 'id']);
});

test('a full retry store drops the body that was used longest ago', () => {
  const store = createRetryParamsStore(2);
  for (const id of ['a', 'b']) store.remember('image', id, { id });
  store.get('image', 'a');
  store.remember('video', 'a', { id: 'video' });
  expect([store.get('image', 'a'), store.get('image', 'b'), store.size()]).toEqual([{ id: 'a' }, undefined, 2]);
});
