import type { Page } from '@playwright/test';
import { build } from 'rolldown';
import { button, composer, send } from '../e2e/support/chat.ts';
import { expect, test as base } from '../e2e/support/fixtures.ts';
import type { PeerStream } from './peers/streamingPage.tsx';
import { longAnswer } from './support/longAnswer.ts';
import { percentile, ratioOf, summarize, total } from './support/measure.ts';
import { heading, reportComparison, reportTime } from './support/report.ts';
import { traceMainThread, type MainThreadWork } from './support/traceMainThread.ts';
import { untilAnswerEnds } from './support/untilAnswerEnds.ts';

const STREAM = { text: longAnswer(20_000), charsPerSecond: 1500 };
const ROUNDS = 3;
const PEER_SCRIPT = '.cache/bench/streamingPage.js';

const answerHeading = (page: Page) => page.locator('article[aria-busy="true"]').getByRole('heading');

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

base.beforeAll(() =>
  build({
    input: 'bench/peers/streamingPage.tsx',
    logLevel: 'silent',
    transform: { jsx: 'react-jsx', define: { 'process.env.NODE_ENV': '"production"' } },
    output: { file: PEER_SCRIPT, format: 'iife', codeSplitting: false },
  }),
);

const test = base.extend<{ beginAnswer: () => Promise<void> }>({
  beginAnswer: ({ page, app, portal }, provide) =>
    provide(async () => {
      portal.control.scriptAnswer({ ...STREAM, holdAfter: 1 });
      await app.openSignedIn('/chat');
      await button(page, 'New chat').last().click();
      await send(page, 'Tell me everything.');
      await expect(answerHeading(page)).toBeAttached();
    }),
});

const inAll = ({ tasks }: MainThreadWork) => total(tasks);

for (const slowdown of [1, 4]) {
  test(`a streaming answer, processor slowed ${slowdown} times`, async ({ page, portal, beginAnswer }) => {
    const expectAllTables = () =>
      expect(page.locator('table, [role="table"]')).toHaveCount(STREAM.text.split('|---|---|---|---:|').length - 1);
    const rounds: { ours: MainThreadWork; peer: MainThreadWork }[] = [];
    while (rounds.length < ROUNDS) {
      await beginAnswer();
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
      `An answer of 20,000 characters at 1,500 a second, processor slowed ${slowdown} times, median of ${ROUNDS}; the peer is streamdown`,
    );
    // Slowed, the peer saves time by dropping frames, so there the frames are judged and not the total.
    reportComparison('processor time in all', compareBy(inAll), slowdown > 1 ? undefined : 0.7);
    const slowFrame = compareBy(({ frames }) => percentile(frames, 0.95));
    reportComparison('work in 95 of 100 frames', slowFrame, slowdown > 1 ? 1 : undefined);
    if (slowdown > 1) return;
    reportTime('longest task', compareBy(({ tasks }) => Math.max(...tasks)).ours, 50);
    const limit = await tracePeer(page, slowdown, 'appended lines');
    reportComparison('in all, beside the limit: plain appended lines', ratioOf(compareBy(inAll).ours, inAll(limit)));
  });
}

test('typing while an answer streams', async ({ page, portal, beginAnswer }) => {
  await beginAnswer();
  portal.control.releaseAnswers();
  const streaming = await timeKeyPresses(page);
  await expect(answerHeading(page).first(), 'the answer outlasts the typing').toBeAttached({ timeout: 1000 });
  await page.evaluate(untilAnswerEnds);
  heading('A key press while an answer streams, beside one at rest');
  reportComparison('until its frame is done, 95 of 100 presses', ratioOf(streaming, await timeKeyPresses(page)), 2);
});
