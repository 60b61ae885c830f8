import { expectAccessible } from './support/accessibility.ts';
import { openActivity, revealRow, sheetButton } from './support/answerDetails.ts';
import { closeSheet, openChat, regenerate, send, sheetsGone } from './support/chat.ts';
import { expect, test } from './support/fixtures.ts';
import { pressNext } from './support/keys.ts';
import { messageRow, messageRows } from './support/messageList.ts';
import { translatePage } from './support/translatePage.ts';

test.beforeEach(({ portal }) => portal.control.patchSettings({ simplifiedChatView: false }));

test('the card shows a running tool, closes with the answer and reads the same after a reload', async ({
  page,
  app,
  portal,
}) => {
  const running = '<think>Look it up</think>\n\n```tool\ntool_name: websearch\nsearch_term: eggs\n';
  portal.control.scriptAnswer({
    text: `${running}output:\n  results: []\n\`\`\`\n\nSix minutes.`,
    holdAfter: running.length,
  });
  await app.openSignedIn('/chat');
  await send(page, 'How long?');
  const answer = messageRows(page).filter({ hasNotText: 'How long?' });
  await expect(answer.getByRole('button', { name: 'Searching the web…' })).toHaveAttribute('aria-expanded', 'true');
  await expect(answer).not.toContainText('Thinking…');

  portal.control.releaseAnswers();
  await expect(answer).toHaveText('Used 1 tool · searchSix minutes.');
  await expect.poll(() => portal.control.listConversations().some(({ title }) => title === 'How long?')).toBe(true);
  await page.reload();
  await openActivity(answer, /^Reasoning.*\dm?s$/);
  await expect(answer).toContainText('Look it up');
});

test('a page that the browser translates shows whole answers, and what is going on', async ({ page, app, portal }) => {
  const running = 'Wait.\n\n```tool\ntool_name: websearch\nsearch_term: fares\n';
  portal.control.scriptAnswer({ text: `${running}\`\`\`\n\nIt is 39,90 €.`, holdAfter: running.length });
  await translatePage(page);
  await app.openSignedIn('/chat');
  await send(page, 'How much?');
  const answer = messageRows(page).filter({ hasNotText: 'HOW MUCH?' });
  await expect(answer).toContainText('SEARCHING THE WEB…');
  portal.control.releaseAnswers();
  await expect(answer).toHaveText('USED 1 TOOL · SEARCHWait.It is 39,90 €.');

  await app.open('/settings/help-docs?article=getting-started.md');
  await expect(page.getByText('YOUR FIRST CHAT')).toBeVisible();
});

test("a new version's details fill in once it is stored", async ({ page, app, portal }) => {
  const selectedConversation = portal.control.addConversation({ title: 'Fruit', messages: ['Name one', 'Apple'] });
  portal.control.patchSettings({ selectedConversation });
  portal.control.scriptAnswer({ text: 'Pear', storeAfterMs: 1500 });
  await app.openSignedIn('/chat');
  await regenerate(page, 'Apple', 'Grok 4.5');
  await messageRow(page, 'Pear').getByRole('button', { name: 'Info' }).click();
  await expect(page.getByRole('dialog')).toContainText('Grok 4.5Completion Tokens');
});

test('a card far up opens in place, and leads to every source', async ({ page, app }) => {
  await app.openSignedIn('/chat');
  await openChat(page, 'Trip to Lisbon');
  const fetched = await revealRow(page, 'both open on Sundays');
  await openActivity(fetched, 'Fetched a web page');
  await sheetButton(page, 'Failed to fetch (1)').click();
  await sheetButton(page, 'Unable to fetch page').click();
  await expect(page.getByRole('dialog')).toContainText('Status404Not found');
  await expectAccessible(page);
  await sheetButton(page, 'Back').click();
  await sheetButton(page, 'Back').click();
  await expect(page.getByRole('dialog', { name: 'Sources' })).toBeVisible();
  await closeSheet(page);

  const searched = await revealRow(page, 'red metro line');
  const header = searched.getByRole('button', { name: 'Used 1 tool' });
  await header.click({ trial: true });
  const before = await header.boundingBox();
  await header.click();
  const search = searched.getByRole('button', { name: 'Searched the web · 5 results' });
  await search.click({ trial: true });
  expect((await header.boundingBox())?.y).toBeCloseTo(before?.y ?? 0, -0.5);

  await search.press('Enter');
  await expect(sheetButton(page, /example\./)).toHaveCount(5);
  await pressNext(sheetButton(page, 'Tickets and day passes'));
  await expect(page.getByRole('dialog').getByRole('link')).toHaveAttribute('href', 'https://example.com/lisbon/fares');
  await pressNext(sheetButton(page, 'Show technical information'));
  await expect(page.getByRole('dialog')).toContainText('tool_name: websearch');
  await closeSheet(page);
  await expect(search).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('dialog', { name: 'Search results' })).toBeVisible();
  await expectAccessible(page);
});

test('a failed tool shows its error, and a script address is no link', async ({ page, app }) => {
  await app.openSignedIn('/chat');
  await openChat(page, 'Supplier check');
  await openActivity(messageRow(page, 'names no volume'), /^Failed Used Calculator/);
  await expect(messageRow(page, 'names no volume')).toContainText('division by zeroRequestcode18400 / 0');
  await expectAccessible(page);

  await openActivity(await revealRow(page, 'small sawmill'), 'Searched the web');
  await sheetButton(page, 'Claim your voucher').click();
  await expect(page.getByRole('dialog')).toContainText('javascript:alert');
  await expect(page.getByRole('dialog').getByRole('link')).toHaveCount(0);
});

test('the information of an answer and of a question, and the way to the statistics', async ({ page, app }) => {
  await app.openSignedIn('/chat');
  await openChat(page, 'Heat pump or gas boiler');
  await messageRow(page, 'heat load').getByRole('button', { name: 'Info' }).click();
  await expect(page.getByRole('dialog')).toContainText('Completion Tokens36Response Time0.9s(40 tok/s)');
  await sheetButton(page, 'Conversation statistics').click();
  await expect(page.getByRole('dialog', { includeHidden: true })).toHaveText([/Heat pump or gas boiler/]);
  await closeSheet(page);

  await openChat(page, 'Quarterly report');
  await messageRow(page, 'Revenue rose').getByRole('button', { name: 'Info' }).click();
  await expect(page.getByRole('dialog')).toContainText('Orvane EncryptionActive');
  await expectAccessible(page);
  await closeSheet(page);
  await page.getByRole('button', { name: 'Compare these two quarters' }).click();
  await page.getByRole('menuitem', { name: 'Info' }).click();
  await expect(page.getByRole('dialog')).toContainText('Files Attached (2)• Q3 figures.csv1840 tokens');
});

test('a report needs a description, keeps it through a refusal, and is filed', async ({ page, app, portal }) => {
  await app.openSignedIn('/chat');
  await openChat(page, 'Boiling an egg');
  await page.getByRole('button', { name: 'Flag' }).click();
  await page.getByRole('radio', { name: 'Misinformation' }).click();
  await sheetButton(page, 'Submit report').click();
  await expect(page.getByRole('dialog').getByRole('alert')).toHaveText(/^Please describe why/);
  await expectAccessible(page);

  portal.control.switchOn('ticket-400', 1);
  const description = page.getByRole('dialog').getByRole('textbox');
  await description.fill('It takes seven.');
  await sheetButton(page, 'Submit report').click();
  await expect(page.getByText('The report could not be accepted')).toBeInViewport();
  await expect(description).toHaveValue('It takes seven.');

  for (const key of ['Tab', 'Tab', 'Enter']) await page.keyboard.press(key);
  await sheetsGone(page);
  expect(portal.control.readRecords('tickets')).toMatchObject([
    { description: 'It takes seven.', metadata: { complaint_reason: 'misinformation', reported_message_index: 1 } },
  ]);
});
