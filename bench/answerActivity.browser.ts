import { test } from '../e2e/support/fixtures.ts';
import { searchBlock } from '../portal/chat/toolBlocks.ts';
import { beginAnswerInNewChat } from './support/beginAnswer.ts';
import { longAnswer } from './support/longAnswer.ts';
import { summarize, total } from './support/measure.ts';
import { heading, reportComparison, reportTime } from './support/report.ts';
import { traceMainThread } from './support/traceMainThread.ts';
import { untilAnswerEnds } from './support/untilAnswerEnds.ts';

const TEXT = longAnswer(20_000);
const ROUNDS = 2;
const REASONING = 'One more thing is worth weighing before I answer. '.repeat(100);
const searchNumber = (number: number) =>
  searchBlock(`question ${number}`, [
    { title: 'A page', href: `https://example.org/${number}`, snippet: 'Its start.' },
  ]);
const ACTIVITY = `<think>${REASONING}</think>\n\n${Array.from({ length: 10 }, (_, n) => searchNumber(n)).join('\n\n')}\n\n`;

for (const slowdown of [1, 4]) {
  test(`an answer after reasoning and tools, processor slowed ${slowdown} times`, async ({ page, app, portal }) => {
    /** The main thread's tasks from when the answer shows `shown`. */
    async function streamTasks(text: string, shown?: string): Promise<number[]> {
      await beginAnswerInNewChat(page, app, portal, text, shown);
      const { tasks } = await traceMainThread(page, slowdown, async () => {
        portal.control.releaseAnswers();
        await page.evaluate(untilAnswerEnds);
      });
      return tasks;
    }

    heading(
      `An answer of 20,000 characters after 5,000 of reasoning and ten tools, processor slowed ${slowdown} times`,
    );
    if (slowdown === 1) {
      reportTime(
        'longest task, from the first thought on',
        Math.max(...(await streamTasks(ACTIVITY + TEXT, 'One more thing'))),
        50,
      );
      return;
    }
    const pairs: [number, number][] = [];
    while (pairs.length < ROUNDS) {
      pairs.push([total(await streamTasks(ACTIVITY + TEXT)), total(await streamTasks(TEXT))]);
    }
    reportComparison('work for the text, beside the same without them', summarize(pairs), 1.5);
  });
}
