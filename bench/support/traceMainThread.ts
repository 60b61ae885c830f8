import type { Page } from '@playwright/test';

type TraceEvent = { name: string; pid: number; tid: number; ts: number; dur?: number; tdur?: number };

/** In milliseconds of the thread's own processor time, which other programs on the machine don't add to. */
export type MainThreadWork = {
  tasks: number[];
  /** All tasks from one frame's start to the next: script, style, layout and paint. */
  frames: number[];
};

const CATEGORIES = [
  'devtools.timeline',
  'disabled-by-default-devtools.timeline',
  'disabled-by-default-devtools.timeline.frame',
];
const FRAME_START = 'BeginMainThreadFrame';

const totalMs = (events: TraceEvent[]) => events.reduce((sum, { tdur, dur }) => sum + (tdur ?? dur ?? 0), 0) / 1000;

/** What the page's main thread does during `work`, with the processor slowed `slowdown` times. */
export async function traceMainThread(
  page: Page,
  slowdown: number,
  work: () => Promise<void>,
): Promise<MainThreadWork> {
  const session = await page.context().newCDPSession(page);
  const events: TraceEvent[] = [];
  session.on('Tracing.dataCollected', ({ value }) => events.push(...(value as unknown as TraceEvent[])));
  const collected = new Promise((resolve) => session.once('Tracing.tracingComplete', resolve));

  // Otherwise the trace would include clearing up what the page did before.
  await session.send('HeapProfiler.collectGarbage');
  await session.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  await session.send('Tracing.start', { traceConfig: { includedCategories: CATEGORIES, excludedCategories: ['*'] } });
  await work();
  await session.send('Tracing.end');
  await collected;
  await session.send('Emulation.setCPUThrottlingRate', { rate: 1 });

  const threads = Map.groupBy(
    events.filter(({ name }) => name === FRAME_START),
    ({ pid, tid }) => `${pid}/${tid}`,
  );
  const [frameStarts = []] = [...threads.values()].sort((a, b) => b.length - a.length);
  const [first] = frameStarts;
  if (!first) throw new Error('The trace holds no frame.');
  const onMainThread = events.filter(({ pid, tid }) => pid === first.pid && tid === first.tid);
  const tasks = onMainThread.filter(({ name }) => name === 'RunTask');

  // A frame starts inside a task, so a task is counted to the frame in which it ends.
  const byFrame = Map.groupBy(tasks, ({ ts, dur = 0 }) => frameStarts.filter((start) => start.ts <= ts + dur).length);
  return { tasks: tasks.map((task) => totalMs([task])), frames: [...byFrame.values()].map(totalMs) };
}
