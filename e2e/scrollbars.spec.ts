import { browserSettings } from './support/browserSettings.ts';
import { button, send } from './support/chat.ts';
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
