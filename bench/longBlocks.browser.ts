import { button, send } from '../e2e/support/chat.ts';
import { test } from '../e2e/support/fixtures.ts';
import { summarize, total } from './support/measure.ts';
import { heading, reportComparison } from './support/report.ts';
import { traceMainThread } from './support/traceMainThread.ts';
import { untilAnswerEnds } from './support/untilAnswerEnds.ts';

/** This many lines at the block's end are measured. More follow them, so that the answer's end stays out of the figure. */
const MEASURED_LINES = 60;
/** These stream before the measured ones, since the first change after the head start parses the whole text once. */
const LEAD_IN_LINES = 15;
const ROUNDS = 3;

const BLOCKS = {
  'code block': { opening: '```ts\n', line: (n: number) => `const part${n} = await read(source, { offset: ${n} });` },
  table: {
    opening: '| Step | Work |\n|---|---|\n',
    line: (n: number) => `| part${n} | Reads **${n}** rows of the index |`,
  },
  list: { opening: '', line: (n: number) => `- part${n} reads **${n}** rows of the index, one by one` },
};

/** Runs in the page. Counts the changes of the answer until one brings the text. */
function countRendersUntil(text: string): Promise<number> {
  return new Promise((resolve) => {
    let renders = 0;
    const observer = new MutationObserver((changes) => {
      renders += 1;
      const changed = changes.flatMap(({ target, addedNodes }) => (addedNodes.length > 0 ? [...addedNodes] : [target]));
      if (!changed.some((node) => node.textContent?.includes(text))) return;
      observer.disconnect();
      resolve(renders);
    });
    const answer = document.querySelector('article[aria-busy="true"]')!;
    observer.observe(answer, { subtree: true, childList: true, characterData: true });
  });
}

for (const [name, { opening, line }] of Object.entries(BLOCKS)) {
  test(`one long ${name}`, async ({ page, app, portal }) => {
    async function timeRenders(length: number): Promise<number> {
      const lineCount = Math.round(length / (line(1000).length + 1));
      // Numbers of one width, so that no column widens within the measured lines of one block only.
      const upTo = (count: number) => opening + Array.from({ length: count }, (_, n) => `${line(1000 + n)}\n`).join('');
      const holdAfter = upTo(lineCount - MEASURED_LINES).length;
      const headStart = upTo(lineCount - MEASURED_LINES - LEAD_IN_LINES).length;
      portal.control.scriptAnswer({ text: upTo(lineCount + 1000), charsPerSecond: 1500, holdAfter, headStart });
      await app.openSignedIn('/chat');
      await button(page, 'New chat').last().click();
      await send(page, 'Tell me everything.');
      await page.waitForFunction(
        (text) => document.querySelector('article[aria-busy="true"]')?.textContent.includes(text),
        `part${999 + lineCount - MEASURED_LINES}`,
        { polling: 500 },
      );
      // The head start's own layout and garbage are not part of the figure.
      await page.waitForTimeout(1000);

      let renders = 0;
      const { tasks } = await traceMainThread(page, 1, async () => {
        const counted = page.evaluate(countRendersUntil, `part${999 + lineCount}`);
        portal.control.releaseAnswers();
        renders = await counted;
      });
      await button(page, 'Stop generation').click();
      await page.evaluate(untilAnswerEnds);
      return total(tasks) / renders;
    }

    const pairs: [number, number][] = [];
    while (pairs.length < ROUNDS) pairs.push([await timeRenders(100_000), await timeRenders(5000)]);
    heading(`One ${name} of 100,000 characters beside one of 5,000, fastest of ${ROUNDS}`);
    reportComparison('processor time for each render at its end', summarize(pairs), 2);
  });
}
