import {
  button,
  chatRequests,
  composer,
  countAtEveryChange,
  expectMessages,
  send,
  storedTexts,
} from './support/chat.ts';
import { expect, test } from './support/fixtures.ts';

const ID = '55555559-0000-4000-8000-000000009001';
const ANSWER = 'An answer that arrives whole, whatever happens on its way. '.repeat(4).trim();
const BEFORE = ['Hello', 'Hi there'];
const AFTER = [...BEFORE, 'Question', ANSWER];

test.use({ portalOptions: { seed: 'empty' } });
test.beforeEach(async ({ page, app, portal: { control } }) => {
  control.addConversation({ id: ID, title: 'Faults', messages: BEFORE });
  control.patchSettings({ selectedConversation: ID });
  control.scriptAnswer({ text: ANSWER, charsPerSecond: 1000 });
  await app.openSignedIn('/chat');
  await expectMessages(page, BEFORE);
});

for (const fault of ['stream-closes-half-way', 'stream-refused', 'stream-chunked'] as const) {
  test(`the answer arrives whole and once: ${fault}`, async ({ page, portal }) => {
    portal.control.switchOn(fault);
    await send(page, 'Question');
    await expectMessages(page, AFTER);
    await expect(page.getByRole('alert')).toHaveCount(0);
    expect(portal.control.namedFaults().filter(({ isOn }) => isOn)).toEqual([]);
  });
}

test('a refused request says why, and its retry stores one message', async ({ page, portal }) => {
  portal.control.switchOn('chat-500');
  await send(page, 'Question');
  await expect(page.getByRole('alert')).toHaveText('The model is unavailable');
  await expectMessages(page, [...BEFORE, 'Question']);

  await composer(page).fill('Typed meanwhile');
  await button(page, 'Retry send').evaluate((element: HTMLElement) => [element.click(), element.click()]);
  await expectMessages(page, AFTER);
  await expect(page.getByRole('alert')).toHaveCount(0);
  await expect(composer(page)).toHaveValue('Typed meanwhile');
  expect(chatRequests(portal)).toHaveLength(2);
  await expect.poll(() => storedTexts(portal, ID)).toEqual(AFTER);
});

test('an answer that is stored 3 s late never leaves the screen', async ({ page, app, portal }) => {
  portal.control.switchOn('answer-stored-late');
  await send(page, 'Question');
  await expect(page.getByText(ANSWER)).toBeVisible();
  const counts = await countAtEveryChange(page, ANSWER);
  await app.leave();
  await app.comeBack();

  // The index is read again some seconds after the stored answer has been taken over.
  await expect.poll(() => JSON.stringify(portal.control.listConversations())).toContain(ANSWER);
  portal.control.clearRequests();
  await expect
    .poll(() => portal.control.requests({ path: '/api/storage?type=index' }), { timeout: 20_000 })
    .not.toEqual([]);
  await expectMessages(page, AFTER);
  expect(await counts()).toEqual([1]);
});

test('a refused message and the text typed behind it both outlast a reload beside another tab', async ({
  page,
  context,
  portal,
}) => {
  portal.control.switchOn('chat-500');
  await send(page, 'Question');
  await expect(page.getByRole('alert')).toHaveText('The model is unavailable');
  await composer(page).fill('PS');
  const other = await context.newPage();
  await other.goto(page.url());
  await expectMessages(other, BEFORE);
  // Waits until the other tab has looked for messages of closed tabs: it would take a reloading one for closed.
  await other.evaluate(() => navigator.locks.request('brimora.unsentMessages', () => undefined));
  await page.reload();
  await expectMessages(page, [...BEFORE, 'Question']);
  await expectMessages(other, BEFORE);
  await expect(composer(page)).toHaveValue('PS');

  await button(page, 'Retry send').click();
  await expectMessages(page, AFTER);
  await expect.poll(() => page.evaluate(() => JSON.stringify(localStorage))).not.toContain('unsentMessage');
});

test('an answer goes on after a look at another app and an outage, without an error', async ({ page, app, portal }) => {
  await send(page, 'Question');
  await expectMessages(page, AFTER);
  portal.control.scriptAnswer({ text: 'Half of it', holdAfter: 4 });
  await send(page, 'Another');
  await expect(page.getByText('Half', { exact: true })).toBeVisible();
  await app.leave();
  await app.comeBack();

  const retries = await countAtEveryChange(page, 'Retry send');
  await portal.pause();
  await expect(page.getByText("You're offline")).toBeVisible({ timeout: 20_000 });
  portal.control.releaseAnswers();
  await portal.resume();
  await expectMessages(page, [...AFTER, 'Another', 'Half of it']);
  expect(await retries()).toEqual([0]);
});

test('an answer that is stored while it grows stands once after a reload', async ({ page, portal }) => {
  await send(page, 'Question');
  await expectMessages(page, AFTER);
  portal.control.switchOn('answer-stored-growing');
  portal.control.scriptAnswer({ text: 'Half of it', holdAfter: 4 });
  await send(page, 'Another');
  await expect(page.getByText('Half', { exact: true })).toBeVisible();
  await page.reload();
  await expectMessages(page, [...AFTER, 'Another', '…']);
  await expect(page.getByText('Half', { exact: true })).toHaveCount(1);
  portal.control.releaseAnswers();
  await expectMessages(page, [...AFTER, 'Another', 'Half of it']);
});
