import type { Page } from '@playwright/test';
import { screenSizes } from '../e2e/support/browserSettings.ts';
import { expect, test } from '../e2e/support/fixtures.ts';
import { percentile, summarize } from './support/measure.ts';
import { heading, reportComparison, reportLine } from './support/report.ts';

const ROUNDS = 5;
const SLOWDOWN = 4;
const TYPED = 'a quiet harbour at dawn';
const REPORT_EVERY_MS = 100;
const PICTURES = 60;

const pictures = (count: number) => Array.from({ length: count }, (_, index) => ({ title: `Picture ${index}` }));

/** The median time from a key going down until the frame that shows it has been rendered. */
async function timeKeyPresses(page: Page): Promise<number> {
  const field = page.getByPlaceholder(/^Describe the/);
  await field.fill('.');
  const recording = await field.evaluateHandle((input) => {
    const times: number[] = [];
    const onKey = ({ timeStamp }: Event) =>
      requestAnimationFrame(() => setTimeout(() => times.push(performance.now() - timeStamp)));
    input.addEventListener('keydown', onKey);
    return { times, stop: () => input.removeEventListener('keydown', onKey) };
  });
  await field.pressSequentially(TYPED, { delay: 70 });
  return percentile(await recording.evaluate(({ times, stop }) => (stop(), times)), 0.5);
}

/** Resolves with the time at which the page first shows this many loaded pictures. Runs in the page. */
async function picturesShownAt(count: number): Promise<number> {
  const shown = () => [...document.images].filter((image) => image.naturalWidth > 0 && image.checkVisibility()).length;
  do await new Promise(requestAnimationFrame);
  while (shown() < count);
  return performance.now();
}

test.use({ portalOptions: { seed: 'empty' }, ...screenSizes.tablet });

test('typing while runs report', async ({ page, app, portal }) => {
  const { media } = portal.control;
  media.addItems('image', pictures(18));
  const runIds = [1, 2, 3].map((run) => media.putRun({ details: { prompt: `Run ${run}` } }));
  await app.openSignedIn('/studio');
  await page.evaluate(picturesShownAt, 18);
  await (await page.context().newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });

  let progress = 0;
  function report() {
    progress += 0.1;
    for (const id of runIds) media.putRun({ id, progress });
  }
  const pairs: [number, number][] = [];
  while (pairs.length < ROUNDS) {
    const idle = await timeKeyPresses(page);
    const reports = setInterval(report, REPORT_EVERY_MS);
    pairs.push([await timeKeyPresses(page).finally(() => clearInterval(reports)), idle]);
  }
  await expect(page.getByTestId('run-card').first()).toContainText(`${Math.round(progress)}%`);

  heading(`The studio, processor slowed ${SLOWDOWN} times`);
  reportComparison('a key press while three runs report, beside the idle one', summarize(pairs), 1.5);
});

test('opening the library', async ({ page, app, portal }) => {
  portal.control.media.addItems('image', pictures(PICTURES));
  const token = portal.control.issueTokens().access_token;

  async function timeBarePage(): Promise<number> {
    await app.open('/terms');
    const start = await page.evaluate((bearer) => {
      const get = (path: string) => fetch(path, { headers: { Authorization: `Bearer ${bearer}` } });
      async function show({ thumbnail_url }: { thumbnail_url: string }) {
        const src = URL.createObjectURL(await (await get(thumbnail_url)).blob());
        document.body.append(Object.assign(new Image(190, 190), { src }));
      }
      void get('/api/images?page=1&limit=60').then(async (answer) => (await answer.json()).images.forEach(show));
      return performance.now();
    }, token);
    return (await page.evaluate(picturesShownAt, PICTURES)) - start;
  }

  // Both are timed from their request for the list, so that neither the app's start nor its chunks count.
  async function timeLibrary(): Promise<number> {
    await app.openSignedIn('/media/library?type=image');
    const shownAt = await page.evaluate(picturesShownAt, PICTURES);
    const askedAt = await page.evaluate(
      () => performance.getEntriesByType('resource').find(({ name }) => name.includes('/api/images?'))?.startTime,
    );
    return shownAt - (askedAt ?? NaN);
  }

  const pairs: [number, number][] = [];
  while (pairs.length < ROUNDS) {
    const bare = await timeBarePage();
    pairs.push([await timeLibrary(), bare]);
  }

  portal.control.clearRequests();
  await page.getByPlaceholder('Search').pressSequentially('picture 12');
  await page.getByPlaceholder('Search').clear();
  await page.evaluate(picturesShownAt, PICTURES);
  const requests = portal.control.requests({ path: '/api/images*' }).length;

  heading(`The library with ${PICTURES} pictures`);
  // Here the pictures also get frames, placeholders and the rest of the screen.
  reportComparison('until all show, beside a bare page', summarize(pairs), 2);
  reportLine('requests while its search is typed in and cleared', String(requests), {
    text: 'none',
    met: requests === 0,
  });
});
