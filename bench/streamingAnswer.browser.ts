import type { Page } from '@playwright/test';
import { build } from 'rolldown';
import { composer } from '../e2e/support/chat.ts';
import { expect, test } from '../e2e/support/fixtures.ts';
import type { PeerStream } from './peers/streamingPage.tsx';
import { beginAnswerInNewChat, growingAnswer } from './support/beginAnswer.ts';
import { longAnswer } from './support/longAnswer.ts';
import { percentile, ratioOf, summarize, total } from './support/measure.ts';
import { heading, reportComparison, reportTime } from './support/report.ts';
import { traceMainThread, type MainThreadWork } from './support/traceMainThread.ts';
import { untilAnswerEnds } from './support/untilAnswerEnds.ts';

const STREAM = { text: longAnswer(20_000), charsPerSecond: 1500 };
const ROUNDS = 3;
const PEER_SCRIPT = '.cache/bench/streamingPage.js';

async function tracePeer(page: Page, slowdown: number, peer: PeerStream['peer']) {
  await page.goto('about:blank');
  await page.addScriptTag({ path: PEER_SCRIPT });
  return traceMainThread(page, slowdown, () =>
    page.evaluate((stream) => window.streamIntoPeer(stream), { ...STREAM, peer }),
  );
}

/** The 95th percentile of the time from a key going down to the end of the frame that shows it. */
async function timeKeyPresses(page: Page): Promise<number> {
  const times = await composer(page).evaluateHandle((field) => {
    const found: number[] = [];
    field.addEventListener('keydown', ({ timeStamp }) =>
      requestAnimationFrame(() => setTimeout(() => found.push(performance.now() - timeStamp))),
    );
    return found;
  });
  await composer(page).fill('');
  await page.keyboard.type('And what about the other one? '.repeat(3), { delay: 70 });
  return percentile(await times.jsonValue(), 0.95);
}

test.beforeAll(() =>
  build({
    input: 'bench/peers/streamingPage.tsx',
    logLevel: 'silent',
    transform: { jsx: 'react-jsx', define: { 'process.env.NODE_ENV': '"production"' } },
    output: { file: PEER_SCRIPT, format: 'iife', codeSplitting: false },
  }),
);

const inAll = ({ tasks }: MainThreadWork) => total(tasks);

for (const slowdown of [1, 4]) {
  test(`a streaming answer, processor slowed ${slowdown} times`, async ({ page, app, portal }) => {
    const expectAllTables = () =>
      expect(page.locator('table, [role="table"]')).toHaveCount(STREAM.text.split('|---|---|---|---:|').length - 1);
    const rounds: { ours: MainThreadWork; peer: MainThreadWork }[] = [];
    while (rounds.length < ROUNDS) {
      await beginAnswerInNewChat(page, app, portal, STREAM.text);
      const ours = await traceMainThread(page, slowdown, async () => {
        portal.control.releaseAnswers();
        await page.evaluate(untilAnswerEnds);
      });
      await expectAllTables();
      rounds.push({ ours, peer: await tracePeer(page, slowdown, 'streamdown') });
      await expectAllTables();
    }
    const compareBy = (figure: (work: MainThreadWork) => number) =>
      summarize(rounds.map(({ ours, peer }) => [figure(ours), figure(peer)]));

    heading(
      `An answer of 20,000 characters at 1,500 a second, processor slowed ${slowdown} times, fastest of ${ROUNDS}; the peer is streamdown`,
    );
    reportComparison('processor time in all', compareBy(inAll), 0.7);
    // The app does half the peer's work, but in fewer frames, so one of them may hold more.
    reportComparison(
      'work in 95 of 100 frames',
      compareBy(({ frames }) => percentile(frames, 0.95)),
      2,
    );
    if (slowdown > 1) return;
    reportTime('longest task', compareBy(({ tasks }) => Math.max(...tasks)).ours, 50);
    const limit = await tracePeer(page, slowdown, 'appended lines');
    reportComparison('in all, beside the limit: plain appended lines', ratioOf(compareBy(inAll).ours, inAll(limit)));
  });
}

test('typing while an answer streams', async ({ page, app, portal }) => {
  await beginAnswerInNewChat(page, app, portal, STREAM.text);
  portal.control.releaseAnswers();
  const streaming = await timeKeyPresses(page);
  await expect(growingAnswer(page), 'the answer outlasts the typing').toBeAttached({ timeout: 1000 });
  await page.evaluate(untilAnswerEnds);
  heading('A key press while an answer streams, beside one at rest');
  reportComparison('until its frame is done, 95 of 100 presses', ratioOf(streaming, await timeKeyPresses(page)), 2);
});
