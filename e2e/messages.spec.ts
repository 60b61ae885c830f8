import type { Locator, Page } from '@playwright/test';
import { expectAccessible } from './support/accessibility.ts';
import { button, composer, openChat, regenerate, send, sheetRow } from './support/chat.ts';
import { expect, test } from './support/fixtures.ts';
import { holdRequests } from './support/holdRequests.ts';
import { pressNext } from './support/keys.ts';
import { messageRow, messageRows, openChatByTitle } from './support/messageList.ts';
import { openSettings } from './support/signIn.ts';

/** Call it before the answer ends: the announcement goes again after a second. */
const untilAnswerFinished = (page: Page) =>
  page.waitForFunction(() => document.querySelector('body > [aria-live]')?.textContent === 'Answer finished');

const hiddenWidth = (frame: Locator) => frame.evaluate((element) => element.scrollWidth - element.clientWidth);

test('an answer shows its markdown and none of its workings; wide blocks pan by keyboard', async ({
  page,
  app,
  portal,
}) => {
  const text = [
    '<think>Secret plan</think>',
    '## Result',
    'a|b\n-|-\nA long text that has to wrap on a phone|And another long text that has to wrap',
    'a|b|c|d|e\n-|-|-|-|-\n1|2|3|4|5',
    `\`\`\`js\n${'const wide = true; '.repeat(10)}\n\`\`\``,
    '[Manual](https://manual.example/) [Trap](javascript:alert(1)) <img src=x onerror=alert(1)>',
  ].join('\n\n');
  portal.control.addConversation({ title: 'Everything', messages: ['Show me', text] });
  await app.openSignedIn('/chat');
  await openChatByTitle(page, 'Everything');

  const answer = messageRow(page, 'Result');
  await expect(answer.getByRole('heading', { name: 'Result', level: 2 })).toBeVisible();
  await expect(answer).not.toContainText('Secret plan');
  await expect(answer.getByRole('link')).toHaveText(['Manual']);
  await expect(answer.locator('img')).toHaveCount(0);

  const tables = answer.getByRole('group', { name: 'Table' });
  expect(await hiddenWidth(tables.first())).toBe(0);
  expect(await hiddenWidth(tables.last())).toBeGreaterThan(100);
  const code = answer.getByRole('group', { name: 'Code' });
  await code.press('ArrowRight');
  await expect.poll(() => code.evaluate((element) => element.scrollLeft)).toBeGreaterThan(0);
  await expectAccessible(page);

  await page.context().route('https://manual.example/', (route) => route.fulfill({ body: 'Manual' }));
  const [opened] = await Promise.all([page.context().waitForEvent('page'), answer.getByRole('link').press('Enter')]);
  await expect(opened).toHaveURL('https://manual.example/');
  expect(page.context().pages()).toHaveLength(2);
});

test('a selection is copied with its lists and tables', async ({ page, app, portal }) => {
  const text = '1. Pack **light**\n2. Go:\n   - early\n\n| City | Trains<br>now |\n|-|-|\n| Bonn | 4 |\n| Ulm | 2 |';
  portal.control.addConversation({ title: 'Packing', messages: ['Hi', 'Hello', 'What do I need?', text] });
  await app.openSignedIn('/chat');
  await openChat(page, 'Packing');

  async function copy(from: string, to: string) {
    const textOf = (text: string) => messageRows(page).getByText(text);
    const [start, end] = [await textOf(from).boundingBox(), await textOf(to).boundingBox()];
    // A press on selected text would drag it.
    await page.evaluate(() => getSelection()?.removeAllRanges());
    await page.mouse.move(start!.x + 1, start!.y + start!.height / 2);
    await page.mouse.down();
    await page.mouse.move(end!.x + end!.width - 1, end!.y + end!.height / 2, { steps: 4 });
    await page.mouse.up();
    return copySelected();
  }

  async function copySelected() {
    await page.keyboard.press('ControlOrMeta+c');
    return page.evaluate(async () => {
      const [item] = await navigator.clipboard.read();
      const html = document.createElement('template');
      html.innerHTML = await (await item!.getType('text/html')).text();
      const parts = html.content.querySelectorAll('li, tr');
      return {
        plain: await (await item!.getType('text/plain')).text(),
        html: Array.from(parts, ({ tagName, textContent }) => `${tagName} ${textContent}`),
      };
    });
  }

  expect(await copy('Pack', 'Bonn')).toEqual({
    plain: '1. Pack light\n2. Go:\n◦ early\nCity\tTrains\nnow\nBonn',
    html: ['LI Pack light', 'LI Go:early', 'LI early', 'TR CityTrainsnow', 'TR Bonn'],
  });
  expect(await copy('Go:', 'early')).toMatchObject({ plain: 'Go:\n◦ early' });
  expect(await copy('Bonn', 'Ulm')).toEqual({ plain: 'Bonn\t4\nUlm', html: ['TR Bonn4', 'TR Ulm'] });
  expect(await copy('Hello', 'Go:')).toMatchObject({
    plain: expect.stringMatching(/^Hello\n+What do I need\?\n+1. Pack light\n2. Go:$/),
  });

  // As Firefox selects them while Ctrl is held.
  await page.evaluate(() => {
    const ranges = ['strong', 'td'].map((tag) => {
      const range = document.createRange();
      range.selectNodeContents(document.querySelector(`[data-answer] ${tag}`)!);
      return range;
    });
    const selection = { rangeCount: ranges.length, getRangeAt: (index: number) => ranges[index] };
    Object.assign(window, { getSelection: () => selection });
  });
  expect(await copySelected()).toMatchObject({ plain: 'light\nBonn' });
});

test('a long chat opens at its end and follows neither a growing nor a finished answer @tablet', async ({
  page,
  app,
  portal,
}) => {
  const text = Array.from({ length: 60 }, (_, line) => `Line ${line + 1} of the answer.`).join('\n\n');
  portal.control.scriptAnswer({ text, charsPerSecond: 3000, holdAfter: text.indexOf('Line 60') });
  await app.openSignedIn('/chat');
  await openChatByTitle(page, 'Portuguese practice');
  const toEnd = page.getByRole('button', { name: 'Scroll to latest' });
  await expect(messageRow(page, 'boa viagem')).toBeInViewport({ ratio: 1 });
  await expect(toEnd).toBeHidden();
  expect(await messageRows(page).count()).toBeLessThan(35);

  await send(page, 'Count to sixty');
  const question = messageRow(page, 'Count to sixty');
  await expect(page.getByText('Line 59 of the answer.')).toBeAttached();
  await expect(toEnd).toBeVisible();
  await expect(question).toBeInViewport({ ratio: 1 });
  await expect(page.getByText('Line 5 of the answer.')).toBeInViewport();

  await toEnd.click();
  await expect(page.getByText('Line 59 of the answer.')).toBeInViewport();
  await expect(toEnd).toBeHidden();

  const firstLine = await page.getByText('Line 1 of the answer.').elementHandle();
  const announced = untilAnswerFinished(page);
  portal.control.releaseAnswers();
  await expect(messageRow(page, 'Line 60').getByRole('button', { name: 'Copy' })).toBeInViewport();
  expect(await firstLine?.evaluate((line) => line.isConnected), 'the finished answer is not built again').toBe(true);
  await announced;

  // Some models answer in one piece.
  portal.control.scriptAnswer({ text, headStart: text.length });
  const announcedAgain = untilAnswerFinished(page);
  await send(page, 'Once more');
  await announcedAgain;
  portal.control.clearRequests();
  // The index is read again some seconds after an answer, when any scrolling is over.
  await expect.poll(() => portal.control.requests({ path: '/api/storage?type=index' })).not.toEqual([]);
  await expect(messageRow(page, 'Once more')).toBeInViewport({ ratio: 1 });
});

test('an answer that ends while another screen covers the chat leaves its reader in place @tablet', async ({
  page,
  app,
  portal,
}) => {
  const text = Array.from({ length: 90 }, (_, line) => `Line ${line + 1} of the answer.`).join('\n\n');
  portal.control.scriptAnswer({ text, charsPerSecond: 9000, holdAfter: text.indexOf('Line 60') });
  await app.openSignedIn('/chat');
  await openChatByTitle(page, 'Portuguese practice');
  await send(page, 'Count to ninety');
  const line = page.getByText('Line 59 of the answer.');
  await expect(line).toBeAttached();
  await button(page, 'Scroll to latest').click();
  await expect(line).toBeInViewport({ ratio: 1 });
  await expect(button(page, 'Scroll to latest')).toBeHidden();
  // The trial waits until the list stands still. By default it also scrolls to a line that still moves.
  await line.click({ trial: true, scroll: 'none' });
  const before = await line.boundingBox();

  await openSettings(page);
  const finished = untilAnswerFinished(page);
  portal.control.releaseAnswers();
  await finished;
  await page.goBack();
  await expect(button(page, 'Scroll to latest')).toBeVisible();
  expect(await line.boundingBox()).toEqual(before);
});

test('a question that goes out while another screen covers the chat stands in view with its answer @tablet', async ({
  page,
  app,
  portal,
}) => {
  portal.control.scriptAnswer({ text: 'A line of the answer.\n\n'.repeat(60), charsPerSecond: 9000 });
  await app.openSignedIn('/chat');
  await openChatByTitle(page, 'Portuguese practice');
  const endPrivacyCheck = await holdRequests(page, 'POST', '**/api/orvane/encrypt');
  await send(page, 'Count to sixty');
  await openSettings(page);
  const finished = untilAnswerFinished(page);
  endPrivacyCheck();
  await finished;
  await page.goBack();
  await expect(messageRow(page, 'Count to sixty')).toBeInViewport({ ratio: 1 });
  await expect(page.getByText('A line of the answer.').first()).toBeInViewport({ ratio: 1 });
});

test('an answer begins in view after a very long question, and in the place of a very long answer', async ({
  page,
  app,
  portal,
}) => {
  const { control } = portal;
  const lines = (word: string) => Array.from({ length: 120 }, (_, line) => `${word} ${line + 1}.`).join('\n\n');
  control.patchSettings({ simplifiedChatView: false });
  for (const word of ['First', 'Second']) control.scriptAnswer({ text: lines(word), holdAfter: 12 });
  await app.openSignedIn('/chat');
  await openChatByTitle(page, 'Postgres index cheat sheet');

  await send(page, lines('Pasted'));
  await expect(page.getByText('First 1.')).toBeInViewport();
  await page.getByText('Pasted 120.').evaluate((bubble) => bubble.scrollIntoView({ block: 'center' }));
  await expect(button(page, 'Scroll to latest')).toBeVisible();
  await page.mouse.click(330, 200);
  const menu = await page.getByRole('menu').boundingBox();
  expect(menu?.y, 'the menu of a tall bubble opens at the finger').toBeCloseTo(200, -2);
  await page.keyboard.press('Escape');

  control.releaseAnswers();
  // Who reads further up is left there.
  await expect(page.getByText('First 120.')).toBeAttached();
  await button(page, 'Scroll to latest').click();
  await expect(page.getByText('First 120.')).toBeInViewport();
  await regenerate(page, 'First 120.', 'Grok 4.5');
  await expect(page.getByText('Second 1.')).toBeInViewport();
});

test("the browser's own search and copy find the first messages of a long chat", async ({ page, app, portal }) => {
  const messages = Array.from({ length: 60 }, (_, index) => `Message ${index + 1}.`);
  portal.control.addConversation({ title: 'Long talk', messages });
  await app.openSignedIn('/chat');
  await openChatByTitle(page, 'Long talk');
  await page.getByText('Message 60.').click();
  await page.keyboard.press('ControlOrMeta+a');
  await page.keyboard.press('ControlOrMeta+c');
  expect(await page.evaluate(() => navigator.clipboard.readText())).toContain('Message 2.');

  await page.reload();
  await page.getByText('Message 60.').click();
  await page.keyboard.press('Home');
  await page.getByText('Message 2.').click({ modifiers: ['Shift'] });
  await expect(messageRows(page)).toHaveCount(60);
  await page.keyboard.press('ControlOrMeta+c');
  const passage = await page.evaluate(() => navigator.clipboard.readText());
  expect(passage.match(/Message \d+\./g)).toEqual(messages.slice(2));

  await page.reload();
  await page.getByText('Message 60.').hover();
  await page.mouse.wheel(0, -9999);
  await page.getByText('Message 4.').hover();
  await page.mouse.down();
  // The mouse easily leaves the list during a selection.
  await composer(page).hover();
  await page.mouse.up();
  await page.waitForTimeout(300);
  expect(await messageRows(page).count()).toBeLessThan(50);

  // What was selected before stays mounted, far above the next selection.
  await page.mouse.move(200, 300);
  await page.mouse.wheel(0, 9999);
  await page.getByText('Message 60.').click();
  await expect(page.getByText('Message 30.')).not.toBeAttached();
  await page.mouse.down();
  await page.mouse.move(200, 5, { steps: 4 });
  await page.mouse.up();
  await expect(page.getByText('Message 30.')).toBeAttached();

  await page.reload();
  await expect(messageRow(page, 'Message 60.')).toBeInViewport();
  await page.keyboard.press('Control+f');
  // The fourth argument goes on at the page's start. TypeScript doesn't know this function.
  await expect.poll(() => page.evaluate("find('Message 2.', false, false, true)")).toBe(true);
  // That didn't scroll.
  await expect(messageRow(page, 'Message 60.')).toBeInViewport();
});

test('the button to the latest message leads to a short answer and stays there', async ({ page, app, portal }) => {
  portal.control.scriptAnswer({ text: 'Forty-two.' });
  await app.openSignedIn('/chat');
  await openChatByTitle(page, 'Portuguese practice');
  const finished = untilAnswerFinished(page);
  await send(page, 'And the answer?');
  await finished;
  await page.mouse.move(200, 300);
  await page.mouse.wheel(0, -2000);
  await expect(messageRow(page, 'And the answer?')).not.toBeInViewport();
  await button(page, 'Scroll to latest').click();
  // The list passes its end before it rests.
  await page.waitForTimeout(800);
  await expect(messageRow(page, 'Forty-two.')).toBeInViewport({ ratio: 1 });
});

test('the focus stays at hand through versions, a send and the views of a sheet @tablet-only', async ({
  page,
  app,
  portal,
}) => {
  const messages = ['Name one', { text: 'Pear', earlier: [['Apple']] }];
  const id = portal.control.addConversation({ title: 'Fruit', messages });
  portal.control.patchSettings({ selectedConversation: id });
  await app.openSignedIn('/chat');

  const previous = button(page, 'Previous branch');
  await previous.press('Enter');
  await expect(messageRow(page, 'Apple')).toContainText('1 / 2');
  await expect(previous).toBeFocused();
  await expect(previous).toBeDisabled();
  await expect(button(page, 'Next branch')).toBeEnabled();
  await page.keyboard.press('Tab');
  await expect(button(page, 'Next branch')).toBeFocused();

  await send(page, 'Another');
  await expect(composer(page)).toBeFocused();

  await button(page, 'Open chat settings').press('Enter');
  await pressNext(sheetRow(page, 'Chat Settings'));
  await expect(page.getByRole('dialog', { name: 'Chat Settings' })).toBeFocused();
});

test('a sheet does not follow the browser’s history to another screen', async ({ page, app }) => {
  await app.openSignedIn('/chat');
  await openSettings(page);
  await page.goBack();
  await button(page, 'Select model').click();
  await expect(page.getByRole('dialog')).toBeVisible();
  await page.goForward();
  await expect(button(page, 'Sign out')).toBeVisible();
  await expect(page.getByRole('dialog')).toBeHidden();
});

test('the bubble’s menu and the copy menu work by keyboard', async ({ page, app, portal }) => {
  const clipboard = () => page.evaluate(() => navigator.clipboard.readText());
  portal.control.patchSettings({ simplifiedChatView: false });
  portal.control.addConversation({ title: 'Short', messages: ['Is it so?', 'It **is**.'] });
  await app.openSignedIn('/chat');
  await openChatByTitle(page, 'Short');

  await page.getByRole('button', { name: 'Is it so?' }).press('Enter');
  await expect(page.getByRole('menuitem')).toHaveText(['Edit', 'Copy', 'Info']);
  await pressNext(page.getByRole('menuitem', { name: 'Copy' }));
  await expect.poll(clipboard).toBe('Is it so?');

  await pressNext(page.getByRole('button', { name: 'Copy', exact: true }));
  await pressNext(page.getByRole('menuitem', { name: 'Copy as Markdown' }));
  await expect(page.getByRole('button', { name: 'Copied as markdown' })).toBeFocused();
  expect(await clipboard()).toBe('It **is**.');
});

test('a pill of the empty chat fills the composer', async ({ page, app }) => {
  await app.openSignedIn('/chat');
  await expect(page.getByText('Hi Ada')).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Explain a concept' }).click();
  await expect(page.getByRole('textbox')).toHaveValue(/^Explain the following concept/);
  await expect(page.getByRole('textbox')).toBeFocused();
});

test('a list that gets shorter keeps its end in view', async ({ page, app, portal }) => {
  portal.control.addConversation({ title: 'Counting', messages: Array.from({ length: 30 }, (_, n) => `Number ${n}.`) });
  await app.openSignedIn('/chat');
  await openChatByTitle(page, 'Counting');
  const last = messageRow(page, 'Number 29.');
  await expect(last).toBeInViewport({ ratio: 1 });
  // The user's own scrolling ends the hold that the list has on its end after opening.
  await page.mouse.move(200, 300);
  await page.mouse.wheel(0, -400);
  await expect(button(page, 'Scroll to latest')).toBeVisible();
  await page.mouse.wheel(0, 2000);
  await expect(button(page, 'Scroll to latest')).toBeHidden();
  await expect(last).toBeInViewport({ ratio: 1 });

  const { y: before } = (await last.boundingBox())!;
  await composer(page).fill('one\ntwo\nthree\nfour\nfive');
  await expect.poll(async () => (await last.boundingBox())?.y).toBeLessThan(before - 40);
  await expect(last).toBeInViewport({ ratio: 1 });
});
