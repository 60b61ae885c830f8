import { button } from '../e2e/support/chat.ts';
import { expect, test } from '../e2e/support/fixtures.ts';
import { fastest } from './support/measure.ts';
import { heading, reportTime } from './support/report.ts';
import { traceMainThread } from './support/traceMainThread.ts';

const ROUNDS = 15;
const SEARCH_ROUNDS = 3;

test('opening screens of the settings', async ({ page, app }) => {
  await app.openSignedIn('/settings');
  const cdp = await page.context().newCDPSession(page);

  /** From the press to the first frame that shows a choice. */
  async function timeOpening(row: string): Promise<number> {
    const ms = await button(page, row).evaluate(async (element: HTMLElement) => {
      const start = performance.now();
      element.click();
      const isShown = () => document.querySelector('[role=radio]')?.checkVisibility({ opacityProperty: true });
      while (!isShown()) await new Promise(requestAnimationFrame);
      return performance.now() - start;
    });
    await button(page, 'Go back').click();
    await expect(page.getByRole('radio')).toHaveCount(0);
    return ms;
  }

  // This warms up what all settings screens share.
  await timeOpening('Language');
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  const firstOpening = await timeOpening('Timezone');
  const openings = { Language: [] as number[], Timezone: [] as number[] };
  while (openings.Timezone.length < ROUNDS) {
    openings.Language.push(await timeOpening('Language'));
    openings.Timezone.push(await timeOpening('Timezone'));
  }

  const longestTasks: number[] = [];
  while (longestTasks.length < SEARCH_ROUNDS) {
    const { tasks } = await traceMainThread(page, 1, async () => {
      await button(page, 'Timezone').click();
      await page.getByRole('textbox').pressSequentially('gmt+5:45', { delay: 60 });
      await expect(page.getByRole('radio')).toHaveCount(1);
    });
    longestTasks.push(Math.max(...tasks));
    await button(page, 'Go back').click();
  }

  heading(`Screens of the settings, processor slowed 4 times, fastest of ${ROUNDS}`);
  reportTime('opening the languages', fastest(openings.Language), 100);
  reportTime('opening the time zones', fastest(openings.Timezone), 250);
  reportTime('the first time, which also makes their labels', firstOpening);
  reportTime('longest task while opening and searching them, not slowed', fastest(longestTasks), 75);
});
