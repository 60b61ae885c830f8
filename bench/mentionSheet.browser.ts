import { expect, test } from '../e2e/support/fixtures.ts';
import { row, sheet, typeAt, walk } from '../e2e/support/mentions.ts';
import { DEMO_FOLDERS } from '../portal/seed/ids.ts';
import { fastest } from './support/measure.ts';
import { formatMs, heading, MAX_GROWTH, reportLine } from './support/report.ts';
import { traceMainThread } from './support/traceMainThread.ts';

const ROUNDS = 9;
/** Long enough for the list to render the rows around the viewport. */
const SETTLE_MS = 1000;
const FOLDERS = [
  { name: 'Travel', folderId: DEMO_FOLDERS.travel, chats: 50 },
  { name: 'Work', folderId: DEMO_FOLDERS.work, chats: 5000 },
];

test.use({ portalOptions: { seed: 'empty' } });

test('a chat folder in the mention sheet', async ({ page, app, portal }) => {
  for (const { folderId, chats } of FOLDERS) {
    const sketch = (_: unknown, index: number) => ({ title: `Topic ${index}`, minutesAgo: index * 60, folderId });
    portal.control.addConversations(Array.from({ length: chats }, sketch));
  }
  await app.openSignedIn('/chat');
  await typeAt(page);
  await walk(page, 'Chats');

  /** The processor time of the page's main thread. Elements are looked up before, since that takes its time too. */
  async function workOf(step: () => Promise<void>): Promise<number> {
    const { tasks } = await traceMainThread(page, 1, async () => {
      await step();
      await page.waitForTimeout(SETTLE_MS);
    });
    return tasks.reduce((sum, task) => sum + task, 0);
  }

  const results = FOLDERS.map(({ name }) => ({ name, opening: [] as number[], keyPress: [] as number[] }));
  for (let round = 0; round < ROUNDS; round++) {
    for (const { name, opening, keyPress } of results) {
      await row(page, name).focus();
      opening.push(await workOf(() => page.keyboard.press('Enter')));
      await expect(row(page, 'Topic 0')).toBeVisible();
      await sheet(page).getByRole('textbox').focus();
      await page.waitForTimeout(SETTLE_MS);
      keyPress.push(await workOf(() => page.keyboard.press('t')));
      await walk(page, 'Back');
    }
  }

  heading(`A folder of 50 and of 5,000 chats in the mention sheet, processor time, fastest of ${ROUNDS}`);
  for (const [mark, situation] of [
    ['opening', 'opening it'],
    ['keyPress', 'a key press in the search field that every row matches'],
  ] as const) {
    const [few = NaN, many = NaN] = results.map((result) => fastest(result[mark]));
    const figures = `${formatMs(few)} and ${formatMs(many)}, ratio ${(many / few).toFixed(2)}`;
    reportLine(situation, figures, { text: `at most ${MAX_GROWTH}`, met: many / few <= MAX_GROWTH });
  }
});
