import { send } from '../e2e/support/chat.ts';
import { expect, test } from '../e2e/support/fixtures.ts';
import { searchBlock } from '../portal/chat/toolBlocks.ts';
import { longAnswer } from './support/longAnswer.ts';
import { heading, reportComparison, reportTime } from './support/report.ts';
import { traceMainThread } from './support/traceMainThread.ts';
import { untilAnswerEnds } from './support/untilAnswerEnds.ts';

const TEXT = longAnswer(20_000);
const REASONING = 'One more thing is worth weighing before I answer. '.repeat(100);
const searchNumber = (number: number) =>
  searchBlock(`question ${number}`, [
    { title: 'A page', href: `https://example.org/${number}`, snippet: 'Its start.' },
  ]);
const ACTIVITY = `<think>${REASONING}</think>\n\n${Array.from({ length: 10 }, (_, n) => searchNumber(n)).join('\n\n')}\n\n`;

for (const slowdown of [1, 4]) {
  test(`an answer after reasoning and tools, processor slowed ${slowdown} times`, async ({ page, app, portal }) => {
    /** The main thread's tasks from the character `from` on. */
    async function streamTasks(text: string, from: number): Promise<number[]> {
      portal.control.scriptAnswer({ text, charsPerSecond: 1500, holdAfter: from });
      await app.openSignedIn('/chat');
      await page.getByRole('button', { name: 'New chat' }).last().click();
      await send(page, 'Tell me everything.');
      const lastShown =
        from > 1 && from < ACTIVITY.length
          ? page.getByText('One more thing')
          : page.getByRole('article').getByRole('heading');
      await expect(lastShown).toBeAttached({ timeout: 20_000 });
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
      reportTime('longest task, from the first thought on', Math.max(...(await streamTasks(ACTIVITY + TEXT, 30))), 50);
      return;
    }
    const total = (tasks: number[]) => tasks.reduce((sum, time) => sum + time, 0);
    const ours = total(await streamTasks(ACTIVITY + TEXT, ACTIVITY.length + 1));
    const peer = total(await streamTasks(TEXT, 1));
    reportComparison('work for the text, beside the same without them', { ours, peer, ratio: ours / peer }, 1.2);
  });
}
