import type { Page } from '@playwright/test';
import { expect, test } from '../e2e/support/fixtures.ts';
import type { RunningPortal } from '../portal/startPortal.ts';
import { fastest, ratioOf, summarize } from './support/measure.ts';
import { heading, MAX_GROWTH, reportComparison, reportLine } from './support/report.ts';
import { traceMainThread } from './support/traceMainThread.ts';

const OPENINGS = 7;
/** Single rounds of one build range from 1.2 to 3 times the bare field. */
const ROUNDS = 15;
const SLOWDOWN = 4;
const TYPED = 'twenty more letters.';
const LONG_BODY = 'A line of a long note, with some **markdown** in it.\n'.repeat(1900);

function serveNotes({ control }: RunningPortal, count: number, firstBody = 'Short.'): void {
  const entries = Array.from({ length: count }, (_, index) => ({
    entryId: `note-${index}`,
    title: `Note ${index}`,
    summary: 'What this note is about.',
    contentMarkdown: index === 0 ? firstBody : 'Some text. '.repeat(50),
  }));
  control.clearFaults();
  control.addFault({ method: 'GET', path: '/api/knowledgebase/entries', body: { entries } });
}

/** Milliseconds from the press on "back" until the tab's first rows are painted. */
function timeOpening(page: Page): Promise<number> {
  return page.getByRole('button', { name: 'Go back' }).evaluate(async (back: HTMLElement) => {
    const start = performance.now();
    back.click();
    while (!document.body.textContent.includes('Note 9')) await new Promise(requestAnimationFrame);
    await new Promise(requestAnimationFrame);
    return performance.now() - start;
  });
}

test.use({ portalOptions: { seed: 'empty' } });

test('opening the knowledge base from the cache', async ({ page, app, portal }) => {
  test.slow();
  const sizes = [20, 2000, 4000].map((count) => ({ count, times: [] as number[], rows: 0 }));
  await app.openSignedIn('/chat');
  for (let round = 0; round < OPENINGS; round += 1) {
    for (const size of sizes) {
      serveNotes(portal, size.count);
      // A note opened by its address fills the cache before the tab has mounted.
      await app.open('/knowledgebase/note-0');
      await expect(page.getByRole('textbox', { name: 'Title' })).toHaveValue('Note 0');
      size.times.push(await timeOpening(page));
      // The list mounts its further rows in batches.
      if (round === 0) await page.waitForTimeout(1500);
      size.rows = Math.max(size.rows, await page.getByRole('button', { name: /^Note \d/ }).count());
    }
  }

  const [peer = NaN, ours = NaN] = sizes.map(({ times }) => fastest(times));
  heading(`The knowledge base, fastest of ${OPENINGS}`);
  reportComparison('opening 2,000 cached notes, beside 20', ratioOf(ours, peer), MAX_GROWTH);
  reportLine('mounted rows with 20, 2,000 and 4,000 notes', sizes.map(({ rows }) => rows).join(', '), {
    text: "don't grow with the list",
    met: sizes[1]?.rows === sizes[2]?.rows,
  });
});

/** The main thread's processor time for one key press, in milliseconds. */
async function timeKeyPress(page: Page): Promise<number> {
  await page.bringToFront();
  await page.getByRole('textbox', { name: 'Markdown' }).focus();
  await page.keyboard.press('ControlOrMeta+End');
  const { tasks } = await traceMainThread(page, SLOWDOWN, async () => {
    for (const key of TYPED) {
      await page.keyboard.type(key);
      await page.evaluate(() => new Promise(requestAnimationFrame));
    }
  });
  return tasks.reduce((sum, ms) => sum + ms, 0) / TYPED.length;
}

test('typing in a long note', async ({ page, context, app, portal }) => {
  test.slow();
  serveNotes(portal, 2001, LONG_BODY);
  await page.setViewportSize({ width: 1280, height: 800 });
  await app.openSignedIn('/knowledgebase');
  const field = page.getByRole('textbox', { name: 'Markdown' });
  await expect(field).toBeVisible();

  const look = await field.evaluate((element) => {
    const { font, width, height } = getComputedStyle(element);
    return `font: ${font.replaceAll('"', "'")}; width: ${width}; height: ${height}`;
  });
  const bare = await context.newPage();
  await bare.setViewportSize({ width: 1280, height: 800 });
  await bare.setContent(`<textarea aria-label="Markdown" style="${look}">${LONG_BODY}</textarea>`);

  const rounds: [number, number][] = [];
  while (rounds.length < ROUNDS) rounds.push([await timeKeyPress(page), await timeKeyPress(bare)]);
  expect(await field.inputValue()).toBe(LONG_BODY + TYPED.repeat(ROUNDS));

  heading(`A note of 100 KB beside 2,000 others, processor slowed ${SLOWDOWN} times`);
  // Each press also compares the text and keeps it as a draft.
  reportComparison('a key press, beside a bare text field', summarize(rounds), 2);
});
