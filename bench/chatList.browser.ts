import type { Page } from '@playwright/test';
import { screenSizes } from '../e2e/support/browserSettings.ts';
import { button } from '../e2e/support/chat.ts';
import { centreOf, chatList, listRow, showTab } from '../e2e/support/chatList.ts';
import { expect, test } from '../e2e/support/fixtures.ts';
import { DEMO, SECOND_USER } from '../portal/seed/accounts.ts';
import type { RunningPortal } from '../portal/startPortal.ts';
import { fastest, ratioOf, total } from './support/measure.ts';
import { heading, MAX_GROWTH, reportComparison, reportLine } from './support/report.ts';
import { traceMainThread } from './support/traceMainThread.ts';

const ROUNDS = 7;
const DRAG_ROUNDS = 3;
const FOLDERS = Array.from({ length: 50 }, (_, n) => ({ id: `f${n}`, name: `Folder ${n}.`, type: 'chat' }));
const STEPS = ['See more', 'Folders', 'Chats', 'Recents'];

function seed({ control }: RunningPortal, email: string, chats: number): void {
  control.patchSettings({ preferredLanguage: 'en', darkMode: 'light', dialogFolders: FOLDERS }, email);
  const sketchOf = (_: unknown, n: number) => ({
    title: `Topic ${n}.`,
    minutesAgo: n * 10,
    folderId: `f${n % FOLDERS.length}`,
  });
  control.addConversations(Array.from({ length: chats }, sketchOf), email);
}

/** From the press to the end of the first frame that shows the rows of a new list. */
function timeStep(page: Page, name: string): Promise<number> {
  const control = name === 'See more' ? button(page, name) : page.getByRole('tab', { name });
  return control.evaluate(async (element: HTMLElement) => {
    const firstRow = () => document.querySelector('[data-testid="chat-list"] button');
    const former = firstRow();
    const started = performance.now();
    element.click();
    while (former?.isConnected || !firstRow()?.checkVisibility({ opacityProperty: true }))
      await new Promise(requestAnimationFrame);
    await new Promise((resolve) => setTimeout(resolve));
    return performance.now() - started;
  });
}

/** The mean work of a frame while the first chat is dragged up and down across ten folders. */
async function timeDragFrames(page: Page): Promise<number> {
  await showTab(page, 'Folders');
  await listRow(page, 'Folder 10.').click();
  const [from, to] = [await centreOf(listRow(page, 'Topic 10.')), await centreOf(listRow(page, 'Folder 0.'))];
  await page.mouse.move(from.x, from.y);
  await page.mouse.down();
  await page.mouse.move(to.x, to.y, { steps: 5 });
  await expect(page.getByTestId('drop-highlight')).toBeVisible();
  const means: number[] = [];
  while (means.length < DRAG_ROUNDS) {
    const { frames } = await traceMainThread(page, 4, async () => {
      for (const { x, y } of [from, to, from]) await page.mouse.move(x, y, { steps: 40 });
    });
    means.push(total(frames) / frames.length);
  }
  await page.mouse.up();
  return fastest(means);
}

test.use({ ...screenSizes.tablet, portalOptions: { seed: 'empty' } });

test('the chat list', async ({ page, app, portal }) => {
  async function measureAccount(email: string, chats: number) {
    seed(portal, email, chats);
    await app.openSignedIn('/chat', email);
    await expect(page.getByTestId('sidebar-chats')).toContainText('Topic 0.');
    const times = STEPS.map((): number[] => []);
    let mountedRows = 0;
    for (let round = 0; round < ROUNDS; round++) {
      for (const [index, step] of STEPS.entries()) {
        times[index]?.push(await timeStep(page, step));
        // What one step leaves to do must not be counted to the next.
        await page.waitForTimeout(200);
        mountedRows = Math.max(mountedRows, await chatList(page).locator('button:not([aria-haspopup])').count());
      }
      if (round < ROUNDS - 1) await button(page, 'Back').click();
    }
    return { steps: times.map(fastest), mountedRows, dragFrame: await timeDragFrames(page) };
  }

  const few = await measureAccount(DEMO.email, 50);
  await showTab(page, 'Recents');
  const many = await measureAccount(SECOND_USER.email, 5000);

  heading(`The chat list with 5,000 chats in 50 folders beside 50 chats, fastest of ${ROUNDS}`);
  for (const [index, step] of STEPS.entries()) {
    const situation = index === 0 ? 'opening it from the cache' : `switching to "${step}"`;
    reportComparison(situation, ratioOf(many.steps[index] ?? NaN, few.steps[index] ?? NaN), MAX_GROWTH);
  }
  reportLine('mounted rows', `${many.mountedRows} and ${few.mountedRows}`, {
    text: 'no more than with 50',
    met: many.mountedRows <= few.mountedRows,
  });
  reportComparison(
    'work per frame of a drag, processor slowed 4 times',
    ratioOf(many.dragFrame, few.dragFrame),
    MAX_GROWTH,
  );
});
