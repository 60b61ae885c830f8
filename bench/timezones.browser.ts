import { button } from '../e2e/support/chat.ts';
import { expect, test } from '../e2e/support/fixtures.ts';
import { summarize } from './support/measure.ts';
import { heading, reportComparison, reportTime } from './support/report.ts';
import { traceMainThread } from './support/traceMainThread.ts';

const ROUNDS = 15;

test('opening the time zone screen', async ({ page, app }) => {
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
  const pairs: [number, number][] = [];
  while (pairs.length < ROUNDS) pairs.push([await timeOpening('Timezone'), await timeOpening('Language')]);

  const { tasks } = await traceMainThread(page, 1, async () => {
    await button(page, 'Timezone').click();
    await page.getByRole('textbox').pressSequentially('gmt+5:45', { delay: 60 });
    await expect(page.getByRole('radio')).toHaveCount(1);
  });

  heading('The time zone screen');
  reportTime('the first opening, which makes the labels, slowed 4 times', firstOpening);
  reportComparison('later ones, beside the language screen, slowed 4 times', summarize(pairs), 1.5);
  reportTime('longest task while opening and searching', Math.max(...tasks), 50);
});
