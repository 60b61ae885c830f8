import { send } from './support/chat.ts';
import { expect, test } from './support/fixtures.ts';
import { messageRow, messageRows, openChatByTitle } from './support/messageList.ts';

test('a long code block that streamed in is selected exactly, blank lines and indentation included', async ({
  page,
  app,
  portal,
}) => {
  const code = Array.from(
    { length: 600 },
    (_, line) => `${' '.repeat(line % 5)}step(${line});${'\n'.repeat(line % 3 === 0 ? 1 : 0)}`,
  )
    .join('\n')
    .trim();
  portal.control.scriptAnswer({ text: `\`\`\`js\n${code}\n\`\`\``, charsPerSecond: 8000 });
  await app.openSignedIn('/chat');
  await send(page, 'Show me the steps');
  const answer = messageRow(page, 'step(599)');
  await expect(answer).toHaveAttribute('aria-busy', 'false');

  const selected = await answer.getByRole('group', { name: 'Code' }).evaluate((block) => {
    getSelection()?.selectAllChildren(block);
    return getSelection()?.toString();
  });
  expect(selected?.trimEnd()).toBe(code);
});

test('a chat of long answers mounts only its end, and nothing jumps while scrolling up', async ({
  page,
  app,
  portal,
}) => {
  const paragraphs = (answer: number, count: number) =>
    Array.from({ length: count }, (_, line) => `Answer ${answer}, paragraph ${line}, which fills a line.`).join('\n\n');
  const messages = [150, 3, 60, 1, 90].flatMap((count, answer) => [`Question ${answer}?`, paragraphs(answer, count)]);
  portal.control.addConversation({ title: 'Essays', messages });
  await app.openSignedIn('/chat');
  await openChatByTitle(page, 'Essays');
  const lastLine = page.getByText('Answer 4, paragraph 89,');
  await expect(lastLine).toBeInViewport();
  expect(await messageRows(page).count()).toBeLessThanOrEqual(2);

  // Scrolls up in steps, and notes how far a line in view has moved beyond each step.
  const slips = await lastLine.evaluate(async (line) => {
    const STEP = 200;
    let scroller = line;
    while (getComputedStyle(scroller).overflowY !== 'auto') scroller = scroller.parentElement!;
    const { top } = scroller.getBoundingClientRect();
    const topOf = (element: Element) => element.getBoundingClientRect().top;
    const found: number[] = [];
    while (scroller.scrollTop > STEP) {
      const watched = [...scroller.querySelectorAll('article [dir]')].find(
        (text) => topOf(text) > top && topOf(text) < top + STEP,
      );
      const before = watched ? topOf(watched) : NaN;
      scroller.scrollTop -= STEP;
      for (let frame = 0; frame < 4; frame++) await new Promise(requestAnimationFrame);
      found.push(watched ? Math.abs(topOf(watched) - before - STEP) : Infinity);
    }
    return found;
  });
  expect(slips.length).toBeGreaterThan(30);
  expect(Math.max(...slips)).toBeLessThan(2);
  await expect(page.getByText('Answer 0, paragraph 6,')).toBeInViewport();
});
