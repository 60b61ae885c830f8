import type { Page } from '@playwright/test';
import { screenSizes } from '../e2e/support/browserSettings.ts';
import { button } from '../e2e/support/chat.ts';
import { expect, test } from '../e2e/support/fixtures.ts';
import { expectSounding, finishedMarker, wheelUntil } from '../e2e/support/media.ts';
import { chatRow } from '../e2e/support/sidebar.ts';
import { beginAnswer } from './support/beginAnswer.ts';
import { longAnswer } from './support/longAnswer.ts';
import { summarize } from './support/measure.ts';
import { heading, MAX_GROWTH, reportComparison, reportLine } from './support/report.ts';
import { traceMainThread } from './support/traceMainThread.ts';
import { untilAnswerEnds } from './support/untilAnswerEnds.ts';

const SLOWDOWN = 4;
const STREAMING_ROUNDS = 5;
const OPENING_ROUNDS = 11;
const FIRST_OPENING_ROUNDS = 5;

// The permanent sidebar keeps the drawer's animation out of the figures.
test.use({ ...screenSizes.tablet, portalOptions: { seed: 'empty' } });

test('a streaming answer beside a playing track and three runs', async ({ page, app, portal }) => {
  test.setTimeout(400_000);
  const { control } = portal;

  async function streamAnswer(title: string, withMedia: boolean): Promise<number> {
    const runs = withMedia ? [1, 2, 3].map(() => `[MEDIA:image:${control.media.putRun({ progress: 40 })}]`) : [];
    const firstAnswer = withMedia ? finishedMarker(portal, 'music', 'Rain') + runs.join('') : 'Hello';
    control.addConversation({ title, messages: ['Hi', firstAnswer] });
    await app.open('/chat');
    await chatRow(page, title).click();
    if (withMedia) await button(page, 'Play').click();
    await beginAnswer(page, portal, longAnswer(10_000));

    control.clearRequests();
    const { tasks } = await traceMainThread(page, SLOWDOWN, async () => {
      control.releaseAnswers();
      await page.evaluate(untilAnswerEnds);
    });
    await expectSounding(page, withMedia ? 1 : 0);
    expect(control.requests({ path: '/api/image-runs/*' }).length).toBeGreaterThanOrEqual(runs.length);
    return tasks.reduce((sum, time) => sum + time, 0);
  }

  await app.openSignedIn('/chat');
  const pairs: [number, number][] = [];
  for (let round = 1; round <= STREAMING_ROUNDS; round++) {
    pairs.push([await streamAnswer(`Media ${round}`, true), await streamAnswer(`Alone ${round}`, false)]);
  }
  heading(`An answer that streams while a track plays and three runs are followed, processor slowed ${SLOWDOWN} times`);
  // The track's position and the runs' progress bring frames of their own.
  reportComparison('work in all, beside the same answer alone', summarize(pairs), 1.6);
});

/** From the press to the first frame that shows the chat's last picture. */
async function open(page: Page, title: string, lastPrompt: string): Promise<number> {
  const ms = await chatRow(page, title).evaluate(async (row: HTMLElement, prompt) => {
    const isShown = (image: HTMLImageElement) =>
      image.alt === prompt &&
      image.complete &&
      image.checkVisibility({ opacityProperty: true }) &&
      image.getBoundingClientRect().top > 0 &&
      image.getBoundingClientRect().top < innerHeight;
    const started = performance.now();
    row.click();
    while (![...document.images].some(isShown)) await new Promise(requestAnimationFrame);
    return performance.now() - started;
  }, lastPrompt);
  // The pause keeps leftover work of one opening out of the next measurement.
  await page.waitForTimeout(400);
  return ms;
}

test('opening a chat full of pictures, and scrolling back over them', async ({ page, app, portal }) => {
  test.setTimeout(240_000);
  const { control } = portal;
  function addChat(count: number, copy: number): void {
    const turns = Array.from({ length: count }, (_, index) => [
      `Picture ${index + 1}, please`,
      finishedMarker(portal, 'image', `${index + 1} of ${count}`),
    ]);
    control.addConversation({ title: `${count} pictures, copy ${copy}`, messages: turns.flat() });
  }
  // A chat is opened for the first time only once, so each round has its own copies. Copy 0 warms the app up.
  for (let copy = FIRST_OPENING_ROUNDS; copy >= 0; copy--) for (const count of [200, 10]) addChat(count, copy);
  const openChatOf = (count: number, copy = 0) => open(page, `${count} pictures, copy ${copy}`, `${count} of ${count}`);
  await app.openSignedIn('/chat');
  const firstPairs: [number, number][] = [];
  for (let copy = 0; copy <= FIRST_OPENING_ROUNDS; copy++) {
    firstPairs.push([await openChatOf(200, copy), await openChatOf(10, copy)]);
  }
  const pairs: [number, number][] = [];
  while (pairs.length < OPENING_ROUNDS) pairs.push([await openChatOf(200), await openChatOf(10)]);

  await openChatOf(200);
  const picture = (place: number) => page.getByRole('img', { name: `${place} of 200`, exact: true });
  for (let place = 199; place >= 185; place--) {
    await wheelUntil(page, picture(place), -250);
    // Rows that are rendered ahead load too. Their first requests must not count for the way back.
    await page.waitForTimeout(300);
    await expect(page.locator('article [role="progressbar"]')).toHaveCount(0);
  }
  control.clearRequests();
  await wheelUntil(page, picture(200), 250);
  const requestCount = control.requests({ path: '/api/image*' }).length;

  heading(`Opening a chat with 200 finished pictures beside one with 10, fastest of ${OPENING_ROUNDS}`);
  reportComparison('from the cache, until its last picture shows', summarize(pairs), MAX_GROWTH);
  reportComparison(
    `the first time, from the portal (fastest of ${FIRST_OPENING_ROUNDS})`,
    summarize(firstPairs.slice(1)),
    MAX_GROWTH,
  );
  reportLine('requests while scrolling back over 15 pictures', `${requestCount}`, {
    text: 'none',
    met: requestCount === 0,
  });
});
