import { browserSettings } from './support/browserSettings.ts';
import { button, openChat, send } from './support/chat.ts';
import { expect, test } from './support/fixtures.ts';

// Otherwise Playwright hides them all. A system with a mouse shows them, and they take room.
test.use({ launchOptions: { ...browserSettings.launchOptions, ignoreDefaultArgs: ['--hide-scrollbars'] } });

test('an answer keeps its lines in place as the scrollbar appears, and its button to the end @tablet-only', async ({
  page,
  app,
  portal,
}) => {
  const text = Array.from({ length: 60 }, (_, index) => `Line ${index} of the answer.`).join('\n\n');
  portal.control.scriptAnswer({ text, holdAfter: text.indexOf('Line 2') });
  portal.control.patchSettings({ restoreLastConversationOnReload: false });
  await app.openSignedIn('/chat');
  // As wide as they are on a page that is zoomed out.
  await page.addStyleTag({ content: '* { scrollbar-width: auto !important }' });
  await send(page, 'Count to sixty');
  const line = page.getByText('Line 1 of the answer.');
  await expect(line).toBeVisible();
  const before = await line.boundingBox();
  portal.control.releaseAnswers();
  await expect(page.getByText('Line 59 of the answer.')).toBeAttached();
  expect(await line.boundingBox()).toMatchObject({ x: before?.x, width: before?.width });

  const toEnd = button(page, 'Scroll to latest');
  await expect(toEnd).toBeVisible();
  await line.hover();
  await page.mouse.wheel(0, 9000);
  await expect(toEnd).toBeHidden();
});

test('a mouse drags wide code by its scrollbar @tablet-only', async ({ page, app, portal }) => {
  const code = `\`\`\`\n${'const wide = true; '.repeat(12)}\n\`\`\``;
  portal.control.addConversation({ title: 'Wide code', messages: ['Show me', code] });
  await app.openSignedIn('/chat');
  await openChat(page, 'Wide code');
  const frame = page.getByRole('group', { name: 'Code', exact: true });
  const { x = 0, y = 0, height = 0 } = (await frame.boundingBox()) ?? {};
  await page.mouse.move(x + 60, y + height - 6);
  await page.mouse.down();
  await page.mouse.move(x + 160, y + height - 6);
  await page.mouse.up();
  // The browser scrolls first, and tells the page a moment later.
  await expect.poll(() => frame.evaluate((element) => element.scrollLeft)).toBeGreaterThan(50);
});
