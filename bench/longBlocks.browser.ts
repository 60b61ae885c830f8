import { send } from '../e2e/support/chat.ts';
import { expect, test } from '../e2e/support/fixtures.ts';
import { percentile, ratioOf } from './support/measure.ts';
import { heading, reportComparison } from './support/report.ts';
import { traceMainThread } from './support/traceMainThread.ts';

/** The characters whose arrival is measured: the last ones of the block. */
const MEASURED_LENGTH = 4000;

const BLOCKS = {
  'code block': { opening: '```ts\n', line: (n: number) => `const part${n} = await read(source, { offset: ${n} });` },
  table: {
    opening: '| Step | Work |\n|---|---|\n',
    line: (n: number) => `| part${n} | Reads **${n}** rows of the index |`,
  },
  list: { opening: '', line: (n: number) => `- part${n} reads **${n}** rows of the index, one by one` },
};

for (const [name, { opening, line }] of Object.entries(BLOCKS)) {
  test(`one long ${name}`, async ({ page, app, portal }) => {
    async function timeFrames(length: number): Promise<number> {
      const lines: string[] = [];
      for (let size = 0; size < length; size += lines.at(-1)!.length + 1) lines.push(line(lines.length));
      const text = `${opening}${lines.join('\n')}`;
      const holdAfter = text.length - MEASURED_LENGTH;
      portal.control.scriptAnswer({ text, charsPerSecond: 1500, holdAfter, headStart: holdAfter });
      await app.openSignedIn('/chat');
      await page.getByRole('button', { name: 'New chat' }).last().click();
      await send(page, 'Tell me everything.');
      const hasShown = (end: string) =>
        [...document.querySelectorAll('article')].some((row) => row.textContent.includes(end));
      const lastHeld = text
        .slice(0, holdAfter)
        .match(/part\d+/g)!
        .at(-2)!;
      await page.waitForFunction(hasShown, lastHeld, { polling: 200 });

      const { frames } = await traceMainThread(page, 1, async () => {
        portal.control.releaseAnswers();
        // This ends before the answer does: its end renders the stored version, which is no streaming frame.
        await page.waitForTimeout(2300);
      });
      await expect(page.locator('article[aria-busy="true"]')).toHaveCount(0);
      return percentile(frames, 0.9);
    }

    const times = ratioOf(await timeFrames(100_000), await timeFrames(5000));
    heading(`One ${name} of 100,000 characters beside one of 5,000`);
    reportComparison('work in 90 of 100 frames at its end', times, 2);
  });
}
