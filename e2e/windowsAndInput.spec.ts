import { field } from './support/authScreens.ts';
import {
  attach,
  attachment,
  button,
  closeSheet,
  composer,
  expectMessages,
  openChat,
  sheetRow,
  sheetsGone,
} from './support/chat.ts';
import { expect, test } from './support/fixtures.ts';
import { holdRequests } from './support/holdRequests.ts';
import { imitateIPhone, readSight } from './support/iPhone.ts';
import { pressNext } from './support/keys.ts';
import { chatRow, openSidebar } from './support/sidebar.ts';
import { signIn } from './support/signIn.ts';
import { swipe } from './support/touch.ts';

const UPRIGHT = { width: 390, height: 844 };
const SIDEWAYS = { width: 844, height: 390 };

test('a phone held sideways reaches its chats, and opens sheets tall', async ({ page, app }) => {
  await page.setViewportSize(SIDEWAYS);
  await app.openSignedIn('/chat');
  await openChat(page, 'Trip to Lisbon');
  await expect(page.getByRole('article').first()).toBeAttached();
  await button(page, 'Open chat settings').click();
  await expect(sheetRow(page, 'Add to folder')).toBeInViewport();
});

test('a refused log-in is said in view on a phone held sideways', async ({ page, app }) => {
  await page.setViewportSize(SIDEWAYS);
  await app.open('/login-public');
  await field(page, 'Email Address').fill('ada@example.org');
  await field(page, 'Password').fill('wrong');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alert')).toBeInViewport({ ratio: 1 });
});

test('an iPhone has no reason to zoom in on a field', async ({ page, app }) => {
  const readSize = () => field(page, 'Password').evaluate((element) => getComputedStyle(element).fontSize);
  await app.open('/login-public');
  expect(await readSize()).toBe('15px');
  await imitateIPhone(page);
  await app.open('/login-public');
  expect(await readSize()).toBe('16px');
  await page.addStyleTag({ content: 'html { font-size: 130% }' });
  await expect.poll(readSize).toBe('19.5px');
});

test("a sheet scrolls its field out from under a low iPhone's keyboard", async ({ page, app }) => {
  await page.setViewportSize({ width: 375, height: 553 });
  await imitateIPhone(page, 260);
  await app.openSignedIn('/chat');
  await openChat(page, 'Trip to Lisbon');
  await button(page, 'Flag').last().click();
  const description = page.getByRole('dialog').getByRole('textbox');
  await description.tap();
  await expect.poll(async () => (await readSight(page)).bottom).toBeLessThan(553);
  await expect
    .poll(async () => {
      const { y, height } = (await description.boundingBox())!;
      const { top, bottom } = await readSight(page);
      return y >= top && y + height <= bottom;
    })
    .toBe(true);
});

test('with reduced motion the composer shrinks again once it is emptied', async ({ page, app }) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await app.openSignedIn('/chat');
  const readHeight = async () => (await composer(page).boundingBox())?.height;
  const height = await readHeight();
  await composer(page).fill('A line\n'.repeat(4));
  await composer(page).fill('');
  expect(await readHeight()).toBe(height);
});

test('the composer grows without a change that would end the undo history of Firefox', async ({ page, app }) => {
  await app.openSignedIn('/chat');
  const styles = await composer(page).evaluateHandle((field) => {
    const seen: (string | null)[] = [];
    const watcher = new MutationObserver((changes) => seen.push(...changes.map(({ oldValue }) => oldValue)));
    watcher.observe(field, { attributeFilter: ['style'], attributeOldValue: true });
    return seen;
  });
  await composer(page).fill('A line\n'.repeat(9));
  await composer(page).fill('');
  const changes = await styles.jsonValue();
  expect(changes).toContainEqual(expect.stringContaining('height: 0'));
  expect(changes).not.toContainEqual(expect.stringContaining('overflow'));
});

test("the chat's last line stays in view while the composer grows and shrinks", async ({ page, app }) => {
  await app.openSignedIn('/chat');
  await openChat(page, 'Portuguese practice');
  const end = button(page, 'Copy').last();
  await composer(page).click();
  for (const key of [...Array<string>(6).fill('Shift+Enter'), ...Array<string>(6).fill('Backspace')]) {
    await page.keyboard.press(key);
    await expect(end).toBeInViewport({ ratio: 1 });
  }
});

test('a message leaves the composer without harm to the words that an input method forms', async ({ page, app }) => {
  await app.openSignedIn('/chat');
  const release = await holdRequests(page, 'POST', '**/api/orvane/encrypt');
  const devtools = await page.context().newCDPSession(page);
  const form = (text: string) =>
    devtools.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length });
  await composer(page).focus();
  await form('First ');
  await button(page, 'Send message').click();
  await form('ne');
  await expect(composer(page)).toHaveValue('First ne');
  release();
  await expect(page.getByRole('article').first()).toContainText('First');
  await form('next');
  await devtools.send('Input.insertText', { text: 'next' });
  await expect(composer(page)).toHaveValue('next');

  // Before the first answer has ended, "Send" may turn into "Stop" under the pointer.
  await expectMessages(page, ['First', 'You wrote']);
  // As from an Android keyboard when the caret touches a word.
  await composer(page).dispatchEvent('compositionstart');
  await button(page, 'Send message').click();
  await expect(composer(page)).toHaveValue('');
});

test('after a press beside the field, typing goes on where the caret was @tablet-only', async ({ page, app }) => {
  await app.openSignedIn('/chat');
  await expect(composer(page)).toBeVisible();
  await page.keyboard.type('2');
  await composer(page).press('ArrowLeft');
  const frame = composer(page).locator('..');
  const focusedBorder = await frame.evaluate((element) => getComputedStyle(element).borderColor);
  await attach(page, [{ name: 'notes.txt', mimeType: 'text/plain', buffer: Buffer.from('Notes') }]);
  await page.keyboard.type('1 ');
  await attachment(page, 'notes.txt').getByRole('button', { name: 'Remove attachment' }).click();
  await page.keyboard.type('+ ');
  await button(page, 'Tools: Auto').click();
  await closeSheet(page);
  await expect(frame).toHaveCSS('border-color', focusedBorder);
  await page.keyboard.type('1 ');
  await chatRow(page, 'Boiling an egg').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Share' }).press('Escape');
  await page.keyboard.type('= ');
  await expect(composer(page)).toHaveValue('1 + 1 = 2');
});

test('the wheel scrolls the chat from the margin beside its column', async ({ page, app }) => {
  await page.setViewportSize({ width: 1600, height: 800 });
  await app.openSignedIn('/chat');
  await openChat(page, 'Portuguese practice');
  await page.mouse.move(1500, 400);
  await expect(async () => {
    await page.mouse.wheel(0, -600);
    await expect(button(page, 'Scroll to latest')).toBeVisible({ timeout: 500 });
  }).toPass();
});

test('turning the phone keeps the place in a long answer', async ({ page, app, portal }) => {
  const paragraphs = Array.from({ length: 80 }, (_, index) => `Paragraph ${index}. ${'Some more words. '.repeat(14)}`);
  portal.control.addConversation({
    title: 'Long read',
    messages: ['Go on', paragraphs.join('\n\n'), 'Thanks', 'Gladly'],
  });
  await app.openSignedIn('/chat');
  await openChat(page, 'Long read');
  const paragraph = page.getByText('Paragraph 40.');
  await expect(async () => {
    await page.mouse.move(200, 400);
    await page.mouse.wheel(0, -10);
    await paragraph.evaluate((element) => element.scrollIntoView({ block: 'start' }));
    await expect(button(page, 'Scroll to latest')).toBeVisible({ timeout: 500 });
    await expect(paragraph).toBeInViewport({ timeout: 500 });
  }).toPass();

  for (const size of [SIDEWAYS, UPRIGHT]) {
    const before = await paragraph.boundingBox();
    await page.setViewportSize(size);
    await expect.poll(async () => (await paragraph.boundingBox())?.width).not.toBe(before?.width);
    await expect(paragraph).toBeInViewport();
  }
});

test('a sign-in by keyboard ends in the composer @tablet-only', async ({ page, app }) => {
  await app.open();
  await signIn(page);
  await expect(composer(page)).toBeFocused();
});

test('the first tab stop skips the sidebar, and a deleted chat hands the focus on @tablet-only', async ({
  page,
  app,
}) => {
  await app.openSignedIn('/chat');
  await expect(chatRow(page, 'Boiling an egg')).toBeVisible();
  await expect(composer(page)).toBeVisible();
  await page.keyboard.press('Tab');
  await expect(button(page, 'Skip to content')).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(composer(page)).toBeFocused();

  await chatRow(page, 'Boiling an egg').press('Shift+F10');
  await page.getByRole('menuitem', { name: 'Delete' }).press('Enter');
  await pressNext(page.getByRole('dialog').getByRole('button', { name: /^Delete/ }));
  await expect(chatRow(page, 'Boiling an egg')).toHaveCount(0);
  await expect(page.getByTestId('sidebar-chats').locator(':focus')).toHaveCount(1);
});

test('a finger shuts the drawer, and pulls a sheet away by its header', async ({ page, app }) => {
  await app.openSignedIn('/chat');
  await openSidebar(page);
  await swipe(page, { x: 280, y: 520 }, { x: 60, y: 530 });
  await expect(page.getByTestId('sidebar')).not.toBeInViewport();

  const title = page.getByRole('heading', { name: 'Add to Chat' });
  // What the drawer has just uncovered takes no tap for a moment.
  await expect(async () => {
    await button(page, 'Open chat settings').tap({ timeout: 1000 });
    await expect(title).toBeVisible({ timeout: 1000 });
  }).toPass();
  await title.click({ trial: true });
  const { x, y } = (await title.boundingBox())!;
  await swipe(page, { x: x + 40, y: y + 10 }, { x: x + 40, y: y + 250 });
  await sheetsGone(page);
});

test('a second tap is heard when the first came too soon after the sidebar had closed', async ({ page, app }) => {
  await app.openSignedIn('/chat');
  const { x, y } = (await button(page, 'Open chat settings').boundingBox())!;
  await openSidebar(page);
  await page.touchscreen.tap(380, 400);
  await page.touchscreen.tap(x + 10, y + 10);
  await page.waitForTimeout(450);
  await page.touchscreen.tap(x + 10, y + 10);
  await expect(page.getByRole('heading', { name: 'Add to Chat' })).toBeVisible();
});
