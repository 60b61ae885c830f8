import type { Page } from '@playwright/test';
import { send } from '../e2e/support/chat.ts';
import { expect, test } from '../e2e/support/fixtures.ts';
import { longAnswer } from './support/longAnswer.ts';
import { percentile } from './support/measure.ts';
import { heading, reportComparison, reportTime } from './support/report.ts';
import { traceMainThread, type MainThreadWork } from './support/traceMainThread.ts';
import { untilAnswerEnds } from './support/untilAnswerEnds.ts';

const TEXT = longAnswer(20_000);
const CHARS_PER_SECOND = 1500;
const SLOWDOWN = 4;
const MAX_RATIO = 1.5;

type Run = MainThreadWork & { durationMs: number };

const total = (times: number[]) => times.reduce((sum, time) => sum + time, 0);
const ratioOf = (ours: number, peer: number) => ({ ours, peer, ratio: ours / peer });

async function traceRun(page: Page, slowdown: number, stream: () => Promise<number>): Promise<Run> {
  let durationMs = 0;
  const work = await traceMainThread(page, slowdown, async () => void (durationMs = await stream()));
  return { ...work, durationMs };
}

/** Runs in an empty page: no network, no parsing, no React. The text is set at most once a frame, as in the app. */
async function streamIntoPlainElement({ text, charsPerSecond }: { text: string; charsPerSecond: number }) {
  const PIECE_MS = 20;
  const element = document.body.appendChild(document.createElement('div'));
  element.style.cssText = 'height:100vh;overflow:auto;white-space:pre-wrap;font:15px/22px sans-serif';
  const started = performance.now();
  for (let shown = 0; shown < text.length; await new Promise(requestAnimationFrame)) {
    const due = (Math.floor((performance.now() - started) / PIECE_MS) * PIECE_MS * charsPerSecond) / 1000;
    if (due > shown) element.textContent = text.slice(0, (shown = due));
  }
  return performance.now() - started;
}

for (const slowdown of [1, SLOWDOWN]) {
  test(`a streaming answer, processor slowed ${slowdown} times`, async ({ page, app, portal }) => {
    portal.control.scriptAnswer({ text: TEXT, charsPerSecond: CHARS_PER_SECOND, holdAfter: 1 });
    await app.openSignedIn('/chat');
    await send(page, 'Tell me everything.');
    await expect(page.locator('article[aria-busy="true"]').getByRole('heading')).toBeAttached();
    const ours = await traceRun(page, slowdown, () => {
      portal.control.releaseAnswers();
      return page.evaluate(untilAnswerEnds);
    });
    await expect(page.getByRole('table')).toHaveCount(TEXT.split('|---|---|---|---:|').length - 1);

    await page.goto('about:blank');
    const plain = await traceRun(page, slowdown, () =>
      page.evaluate(streamIntoPlainElement, { text: TEXT, charsPerSecond: CHARS_PER_SECOND }),
    );

    const [frame, plainFrame] = [percentile(ours.frames, 0.95), percentile(plain.frames, 0.95)];
    const speed = slowdown === 1 ? 'at full speed' : `processor slowed ${slowdown} times`;
    heading(`An answer of 20,000 characters at 1,500 a second, ${speed}; the peer is one plain element`);
    if (slowdown === 1) {
      reportTime('longest task', Math.max(...ours.tasks), 50);
      reportTime('script and layout in 95 of 100 frames', percentile(ours.framesWithoutPaint, 0.95), 8);
      reportComparison('the same with paint', ratioOf(frame, plainFrame));
    } else {
      reportComparison('work in 95 of 100 frames', ratioOf(frame, plainFrame), MAX_RATIO);
      reportComparison('work in all', ratioOf(total(ours.tasks), total(plain.tasks)), MAX_RATIO);
      reportComparison('until the last word stands', ratioOf(ours.durationMs, plain.durationMs), MAX_RATIO);
    }
  });
}
