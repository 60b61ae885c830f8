import type { Page } from '@playwright/test';
import { DEMO_CHATS } from '../portal/seed/ids.ts';
import { expectAccessible } from './support/accessibility.ts';
import { expect, test } from './support/fixtures.ts';
import { chatRow, chatRows, chooseChatAction, openSidebar } from './support/sidebar.ts';

const EGG = 'Boiling an egg';
const HEAT_PUMP = 'Heat pump or gas boiler';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const dialog = (page: Page) => page.getByRole('dialog');
const errorLine = (page: Page) => page.getByTestId('sidebar').getByRole('alert');

async function closeDialog(page: Page) {
  await page.keyboard.press('Escape');
  await expect(dialog(page)).toBeHidden();
}

test.describe('with sixty chats', () => {
  test.use({ portalOptions: { seed: 'empty' } });
  test.beforeEach(async ({ page, app, portal }) => {
    portal.control.addConversations(
      Array.from({ length: 60 }, (_, index) => ({ title: `Topic ${index + 1}.`, minutesAgo: index })),
    );
    await app.openSignedIn('/chat');
    await openSidebar(page);
  });

  test('the rows come in batches of twelve as one scrolls @tablet', async ({ page }) => {
    // Whether the second batch comes before the first scroll depends on the window's height.
    await chatRow(page, 'Topic 12.').scrollIntoViewIfNeeded();
    await expect(chatRow(page, 'Topic 13.')).toBeAttached();
    await expect(chatRows(page)).toHaveCount(24);
    await expectAccessible(page);

    for (const count of [36, 48, 60]) {
      await chatRows(page).last().scrollIntoViewIfNeeded();
      await expect(chatRows(page)).toHaveCount(count);
    }
  });

  test('a pin moves its chat to the top for good; a refused one says why', async ({ page, portal }) => {
    portal.control.switchOn('settings-save-500');
    await chooseChatAction(page, 'Topic 5.', 'Pin to sidebar');
    await expect(errorLine(page)).toHaveText('Try again');
    await expect(chatRows(page).first()).toContainText('Topic 1.');
    await expectAccessible(page);

    await page.touchscreen.tap(380, 400);
    await expect(page.getByTestId('sidebar-chats')).not.toBeInViewport();
    await openSidebar(page);
    await expect(errorLine(page)).toBeHidden();

    portal.control.clearFaults();
    await chooseChatAction(page, 'Topic 5.', 'Pin to sidebar');
    await expect(chatRows(page).first()).toContainText('Topic 5.');
    await page.reload();
    await openSidebar(page);
    await expect(chatRows(page).first()).toHaveAccessibleName(/^Topic 5\..*Pinned$/);

    await chooseChatAction(page, 'Topic 5.', 'Unpin');
    await expect(chatRows(page).first()).toContainText('Topic 1.');
  });
});

test.describe('with the demo chats', () => {
  test.use({ permissions: ['clipboard-read', 'clipboard-write'] });
  test.beforeEach(async ({ page, app }) => {
    await app.openSignedIn('/chat');
    await openSidebar(page);
  });

  test('rename the open chat by keyboard and delete it, each refused once @tablet', async ({ page, portal }) => {
    const question = page.getByText(portal.control.readMessages(DEMO_CHATS.short)[0]?.content ?? '', { exact: true });
    await chatRow(page, EGG).click();
    await expect(question).toBeVisible();
    await openSidebar(page);

    const refusal = 'Storage is busy: Try again';
    portal.control.switchOn('dialog-patch-500', 1);
    await chatRow(page, EGG).press('Shift+F10');
    await expect(page.getByRole('menuitem')).toHaveText([
      'Share',
      'Info',
      'Rename chat',
      'Pin to sidebar',
      'Delete chat',
    ]);
    await expectAccessible(page);
    await page.getByRole('menuitem', { name: 'Rename chat' }).press('Enter');
    const field = page.getByRole('textbox', { name: 'Chat title' });
    await expect(field).toBeFocused();
    await expect(field).toHaveValue(EGG);
    await field.fill(' Breakfast ');
    await page.keyboard.press('Enter');
    await expect(dialog(page).getByRole('alert')).toHaveText(refusal);
    await expect(page.getByTestId('sidebar')).toContainText(refusal);
    await expect(page.getByTestId('sidebar')).toContainText(EGG);
    await expectAccessible(page);
    await page.keyboard.press('Enter');
    await expect(dialog(page)).toBeHidden();
    await expect(chatRow(page, 'Breakfast')).toBeFocused();
    expect(portal.control.readConversation(DEMO_CHATS.short)?.title).toBe('Breakfast');

    portal.control.switchOn('dialog-delete-500', 1);
    await chooseChatAction(page, 'Breakfast', 'Delete chat');
    await expect(dialog(page)).toContainText('Delete "Breakfast" permanently?');
    await button(page, 'Delete chat').click();
    await expect(dialog(page).getByRole('alert')).toHaveText(refusal);
    await expect(page.getByTestId('sidebar')).toContainText('Breakfast');
    await expectAccessible(page);
    await button(page, 'Delete chat').click();
    await expect(dialog(page)).toBeHidden();
    await expect(page.getByTestId('sidebar')).not.toContainText('Breakfast');
    expect(portal.control.readConversation(DEMO_CHATS.short)).toBeUndefined();
    await expect(question).toBeHidden();
  });

  test('a link for seven days with a password is made and copied', async ({ page, portal }) => {
    await chooseChatAction(page, EGG, 'Share');
    await page.getByLabel('Optional Password Protection').fill('open sesame');
    await expectAccessible(page);
    await button(page, 'Share for 7 Days').click();
    const linkField = page.getByRole('textbox', { name: 'Link to the conversation' });
    await expect(linkField).toBeVisible();
    await expectAccessible(page);

    const share = portal.control.readRecords('shares').find(({ title }) => title === EGG);
    const link = `${portal.url}/secure-share/${String(share?.id)}?secret=${String(share?.secretUuid)}`;
    expect(share).toMatchObject({ shareType: 'private', hasPassword: true });
    expect((Date.parse(String(share?.expiresAt)) - Date.now()) / 86_400_000).toBeCloseTo(7, 0);
    await expect(linkField).toHaveValue(link);

    const pressedAt = Date.now();
    await button(page, 'Copy').click();
    await expect(button(page, 'Copied')).toBeVisible();
    expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(link);
    await expect(button(page, 'Copy')).toBeVisible();
    expect(Date.now() - pressedAt).toBeGreaterThanOrEqual(2000);
  });

  test("a slow link never shows under another chat's title", async ({ page }) => {
    const otherSheetOpen = Promise.withResolvers<void>();
    await page.route('**/api/share', (route) => otherSheetOpen.promise.then(() => route.continue()));
    await chooseChatAction(page, EGG, 'Share');
    await button(page, 'Share for 1 Day').click();
    await expect(button(page, 'Share for 1 Day')).toBeDisabled();
    await closeDialog(page);

    await chooseChatAction(page, HEAT_PUMP, 'Share');
    await expect(dialog(page)).toContainText(HEAT_PUMP);
    const answered = page.waitForResponse('**/api/share');
    otherSheetOpen.resolve();
    await answered;
    await expectAccessible(page);
    await expect(button(page, 'Share for 1 Day')).toBeEnabled();
    await expect(page.getByRole('textbox', { name: 'Link to the conversation' })).toBeHidden();
  });

  test('the statistics of a chat with three models, and a read that is refused', async ({ page, portal }) => {
    await chooseChatAction(page, HEAT_PUMP, 'Info');
    await expect(dialog(page).getByText('1 response')).toHaveCount(3);
    await expect(dialog(page)).toContainText(/Output Tokens\s*112\s*Generation time: 4\.2s/);
    await expect(dialog(page)).toContainText(/Total Generation Time\s*6\.9s/);
    await expect(dialog(page)).toContainText(/Research\s*1\.5s\s*Tool Execution\s*750ms/);
    await expectAccessible(page);
    await closeDialog(page);

    portal.control.switchOn('dialog-404');
    await chooseChatAction(page, HEAT_PUMP, 'Info');
    await expect(dialog(page).getByRole('alert')).toContainText('not found');
    await expect(dialog(page)).not.toContainText('General Information');
  });

  test('a long press opens the menu, a tap the chat; only a drawer closes then @tablet', async ({ page, hasTouch }) => {
    const expectSidebarAfterChoice = () => {
      const list = expect(page.getByTestId('sidebar-chats'));
      return hasTouch ? list.not.toBeInViewport() : list.toBeInViewport();
    };

    await chatRow(page, EGG).click({ delay: 600 });
    await expect(page.getByRole('menu')).toBeVisible();
    // Escape is the menu's alone: the drawer under it stays open.
    await page.keyboard.press('Escape');
    await expect(chatRow(page, EGG)).not.toHaveAttribute('aria-current');

    await chatRow(page, EGG).click();
    await expectSidebarAfterChoice();
    await openSidebar(page);
    await expect(chatRow(page, EGG)).toHaveAttribute('aria-current', 'true');
    await expectAccessible(page);

    await button(page, 'Create New').click();
    await expect(page.getByRole('menuitem')).toHaveText(['Chat', 'Image', 'Music', 'Video']);
    await page.getByRole('menuitem', { name: 'Chat' }).click();
    await expectSidebarAfterChoice();
    await openSidebar(page);
    await expect(chatRow(page, EGG)).not.toHaveAttribute('aria-current');

    await button(page, 'See more').click();
    await expect(page).toHaveURL(/\/chats$/);
  });
});
