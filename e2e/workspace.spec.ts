import type { Locator, Page } from '@playwright/test';
import { DEMO_AGENTS } from '../portal/seed/seedAgents.ts';
import { DEMO_NOTES } from '../portal/seed/seedNotes.ts';
import type { RunningPortal } from '../portal/startPortal.ts';
import { expectAccessible } from './support/accessibility.ts';
import { expect, test } from './support/fixtures.ts';
import { holdRequests } from './support/holdRequests.ts';
import { openSidebar } from './support/sidebar.ts';

const ENTRIES = '/api/knowledgebase/entries';
const TWO_PANES = { width: 1100, height: 800 };
const ONE_LIST = { width: 1099, height: 800 };
const ENCRYPTED = "This note is encrypted and can't be edited from mobile yet.";
const COLLABORATIVE = "This note is being edited collaboratively and can't be edited from mobile yet.";

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });
const saveButton = (page: Page) => button(page, 'Save Entry');
const backButton = (page: Page) => button(page, 'Go back');
const composer = (page: Page) => page.locator('textarea');

function storedNote({ control }: RunningPortal, id: string) {
  return control.readRecords('knowledge').find(({ entryId }) => entryId === id);
}

async function changeAtPortal({ url, control }: RunningPortal, id: string, texts: object) {
  const headers = { Authorization: `Bearer ${control.issueTokens().access_token}`, 'Content-Type': 'application/json' };
  const response = await fetch(`${url}${ENTRIES}/${id}`, { method: 'PATCH', headers, body: JSON.stringify(texts) });
  expect(response.ok).toBe(true);
}

const holdNoteRequests = (page: Page, method: string) => holdRequests(page, method, `**${ENTRIES}{,/*}`);

async function openSection(page: Page, name: string) {
  await openSidebar(page);
  await page.getByRole('navigation').getByRole('button', { name }).click();
}

async function tabTo(page: Page, target: Locator) {
  await expect(target).toBeVisible();
  await expect(async () => {
    await page.keyboard.press('Tab');
    expect(await target.evaluate((element) => element === document.activeElement)).toBe(true);
  }).toPass({ intervals: [0], timeout: 20_000 });
}

test.describe('the knowledge base in two panes', () => {
  test.use({ viewport: TWO_PANES });

  test('keeps typed text while the window is too narrow or another note is open, and through a reload', async ({
    page,
    app,
  }) => {
    await app.openSignedIn('/knowledgebase');
    await expect(field(page, 'Title')).toHaveValue('Travel expenses');
    await expectAccessible(page);
    await field(page, 'Markdown').fill('Typed in the pane');

    await page.setViewportSize(ONE_LIST);
    await expect(saveButton(page)).toBeHidden();
    await button(page, /^Travel expenses/).click();
    await expect(field(page, 'Markdown')).toHaveValue('Typed in the pane');
    await backButton(page).click();
    await page.setViewportSize(TWO_PANES);
    await expect(field(page, 'Markdown')).toHaveValue('Typed in the pane');

    await button(page, /^Tone of voice/).click();
    await expect(field(page, 'Markdown')).toHaveValue('Short sentences. No jargon.');
    await button(page, 'Travel expenses Unsaved changes').click();
    await expect(field(page, 'Markdown')).toHaveValue('Typed in the pane');

    await page.reload();
    await expect(field(page, 'Markdown')).toHaveValue('Typed in the pane');
    await button(page, 'Discard changes').click();
    await expect(field(page, 'Markdown')).toHaveValue(/Hand in receipts/);
    await field(page, 'Markdown').press('x');
    await expect(button(page, 'Discard changes')).toBeVisible();
    await field(page, 'Markdown').press('Backspace');
    await button(page, 'Bring my changes back').click();
    await expect(field(page, 'Markdown')).toHaveValue('Typed in the pane');
  });

  test('loses nothing that is typed during a slow save', async ({ page, app, portal }) => {
    await app.openSignedIn('/knowledgebase');
    await field(page, 'Summary').fill('Typed before');
    await saveButton(page).click();
    await expect(page.getByText('Saved to Knowledgebase.')).toBeVisible();
    await field(page, 'Summary').press('ControlOrMeta+z');
    await expect(field(page, 'Summary')).toHaveValue(/^What is paid back/);

    const release = await holdNoteRequests(page, 'PATCH');
    await field(page, 'Title').fill('Expenses');
    await saveButton(page).press('Enter');
    await expect(saveButton(page)).toHaveAttribute('aria-busy', 'true');
    await page.keyboard.press('Shift+Tab');
    await expect(field(page, 'Markdown')).toBeFocused();
    await field(page, 'Title').fill('Expenses 2027');
    await field(page, 'Summary').fill('Typed meanwhile');
    release();

    await expect(button(page, /^Expenses Unsaved changes/)).toBeVisible();
    await expect(field(page, 'Title')).toHaveValue('Expenses 2027');
    await expect(field(page, 'Summary')).toHaveValue('Typed meanwhile');
    expect(storedNote(portal, DEMO_NOTES.personal)?.title).toBe('Expenses');
  });

  test('shows in each browser tab what is typed and saved in the other', async ({ page, app, portal, context }) => {
    await app.openSignedIn('/knowledgebase');
    const other = await context.newPage();
    await other.goto(page.url());
    await expect(field(other, 'Title')).toHaveValue('Travel expenses');
    await field(page, 'Title').fill('Half');
    await expect(field(other, 'Title')).toHaveValue('Half');
    await field(other, 'Title').fill('Half and half');
    await expect(field(page, 'Title')).toHaveValue('Half and half');

    await saveButton(other).click();
    await expect.poll(() => storedNote(portal, DEMO_NOTES.personal)?.title).toBe('Half and half');
    await expect(page.getByText('No unsaved changes.')).toBeVisible();
    await expect(field(page, 'Title')).toHaveValue('Half and half');
  });

  test('keeps the texts of a save that fails after its note was left', async ({ page, app, portal }) => {
    portal.control.addFault({ method: 'PATCH', path: `${ENTRIES}/*`, status: 500, body: { error: 'Disk full' } });
    await app.openSignedIn('/knowledgebase');
    const release = await holdNoteRequests(page, 'PATCH');
    await field(page, 'Markdown').fill('Worth keeping');
    await saveButton(page).click();
    await button(page, /^Tone of voice/).click();
    release();

    await expect(page.getByRole('alert')).toContainText('Could not save the note');
    await expect(page.getByRole('alert')).toContainText('Disk full');
    await button(page, 'Travel expenses Unsaved changes').click();
    await expect(field(page, 'Markdown')).toHaveValue('Worth keeping');
  });

  test('keeps what was typed in a note that is gone, until it is given up', async ({ page, app, portal }) => {
    await app.openSignedIn('/knowledgebase');
    await field(page, 'Markdown').fill('Worth keeping');
    portal.control.addFault({
      method: 'GET',
      path: ENTRIES,
      body: { entries: [{ entryId: 'other', title: 'Other' }] },
    });
    await saveButton(page).click();

    await expect(page.getByRole('alert')).toContainText('deleted elsewhere');
    expect(portal.control.requests({ method: 'PATCH', path: `${ENTRIES}/*` })).toEqual([]);
    await button(page, /^Other/).click();
    await expect(field(page, 'Title')).toHaveValue('Other');
    await button(page, 'Travel expenses Unsaved changes').click();
    await expect(page.getByText('Worth keeping')).toBeVisible();
    await expectAccessible(page);
    await button(page, 'Discard changes').click();
    await button(page, /^Other/).click();
    await expect(button(page, /^Travel expenses/)).toHaveCount(0);
  });

  test('makes notes read-only that a save would destroy', async ({ page, app }) => {
    await app.openSignedIn('/knowledgebase');
    await expect(button(page, /Encrypted/)).toHaveText([/^Salary review/]);
    for (const [title, banners] of [
      ['Salary review', [ENCRYPTED]],
      ['On-call rota', [COLLABORATIVE]],
      ['Brand colours', []],
      ['Offsite agenda', [COLLABORATIVE]],
    ] as const) {
      await button(page, title).click();
      await expect(page.getByText(title, { exact: true })).toHaveCount(2);
      await expect(page.getByText(/can't be edited/)).toHaveText([...banners]);
      await expect(page.getByRole('textbox')).toHaveCount(0);
      await expect(saveButton(page)).toBeHidden();
    }
    await expectAccessible(page);
  });
});

test.describe('a note', () => {
  test('keeps a body that was changed at the portal when its title is saved', async ({ page, app, portal }) => {
    await app.openSignedIn(`/knowledgebase/${DEMO_NOTES.personal}`);
    await field(page, 'Title').fill('  ');
    await expect(saveButton(page)).toBeDisabled();
    await field(page, 'Title').fill('Expenses ');
    await changeAtPortal(portal, DEMO_NOTES.personal, { contentMarkdown: 'Written on the web' });
    await saveButton(page).click();

    await expect(page.getByRole('heading', { name: 'Expenses', exact: true })).toBeVisible();
    await expect(field(page, 'Markdown')).toHaveValue('Written on the web');
    expect(storedNote(portal, DEMO_NOTES.personal)).toMatchObject({
      title: 'Expenses ',
      contentMarkdown: 'Written on the web',
    });
  });

  test('is not saved when the list cannot be read, nor once it has been encrypted', async ({ page, app, portal }) => {
    await app.openSignedIn(`/knowledgebase/${DEMO_NOTES.personal}`);
    await field(page, 'Markdown').fill('Plain text');
    portal.control.switchOn('notes-500');
    await saveButton(page).click();
    await expect(page.getByRole('alert')).toHaveText('The knowledge base is unavailable');

    portal.control.clearFaults();
    await changeAtPortal(portal, DEMO_NOTES.personal, { contentMarkdown: '<PBKDF2>secret</PBKDF2>' });
    await saveButton(page).click();
    await expect(page.getByText(ENCRYPTED)).toBeVisible();
    await expect(page.getByRole('alert')).toContainText('encrypted elsewhere');
    await expect(page.getByText('Plain text')).toBeVisible();
    expect(storedNote(portal, DEMO_NOTES.personal)?.contentMarkdown).toBe('<PBKDF2>secret</PBKDF2>');
  });

  test('keeps typed text in memory when the device is full, and says so', async ({ page, app }) => {
    await app.openSignedIn('/knowledgebase');
    await button(page, /^Travel expenses/).click();
    await page.evaluate(() => {
      Storage.prototype.setItem = () => {
        throw new DOMException('Setting the value of the key exceeded the quota.', 'QuotaExceededError');
      };
    });
    await field(page, 'Markdown').fill('Worth keeping');
    await expect(page.getByRole('alert')).toContainText("can't be kept on this device");
    await backButton(page).click();
    await button(page, 'Travel expenses Unsaved changes').click();
    await expect(field(page, 'Markdown')).toHaveValue('Worth keeping');
  });

  test('cannot be saved before the list has arrived', async ({ page, app }) => {
    const release = await holdNoteRequests(page, 'GET');
    await app.openSignedIn(`/knowledgebase/${DEMO_NOTES.personal}`);
    await expect(page.getByRole('heading', { name: 'Knowledgebase Entry' })).toBeVisible();
    await expect(page.getByRole('textbox')).toHaveCount(0);
    await expect(saveButton(page)).toBeHidden();
    release();
    await expect(field(page, 'Title')).toHaveValue('Travel expenses');
  });

  test('opens whatever its id holds, among records that are no notes', async ({ page, app, portal }) => {
    const entries = [null, { title: 'No id' }, { entryId: 'a/b?c=1#d 100%', title: 'Odd id', summary: 7 }];
    portal.control.addFault({ method: 'GET', path: ENTRIES, body: { data: entries } });
    await app.openSignedIn('/knowledgebase');
    await expect(page.getByText('1 entries available')).toBeVisible();
    await button(page, 'Odd id No summary').click();
    await expect(field(page, 'Title')).toHaveValue('Odd id');
  });

  test('is opened, corrected and left by keyboard alone', async ({ page, app, portal }) => {
    await app.openSignedIn('/knowledgebase');
    await tabTo(page, button(page, /^Tone of voice/));
    await page.keyboard.press('Enter');
    await tabTo(page, field(page, 'Title'));
    await page.keyboard.press('End');
    await page.keyboard.type('s');
    await tabTo(page, saveButton(page));
    await page.keyboard.press('Enter');
    await expect.poll(() => storedNote(portal, DEMO_NOTES.mentioned)?.title).toBe('Tone of voices');
    await tabTo(page, backButton(page));
    await page.keyboard.press('Enter');
    await expect(button(page, /^Tone of voices/)).toBeVisible();
  });
});

test.describe('"Open in Chat"', () => {
  test("replaces typed text with the agent's prompt, and keeps it when the agent has none", async ({ page, app }) => {
    await app.openSignedIn('/chat');
    await composer(page).fill('My own words');
    for (const [agent, text] of [
      ['Proofreader', 'My own words'],
      ['Morning news digest', /^Give me five headlines/],
    ] as const) {
      await openSection(page, 'Agent');
      await button(page, new RegExp(`^${agent} \\d`)).click();
      await button(page, 'Open in Chat').click();
      await expect(composer(page)).toBeVisible();
      await expect(composer(page)).toHaveValue(text);
      await expect(composer(page)).toHaveCount(1);
    }
    await openSidebar(page);
    await expect(page.getByTestId('sidebar-chats')).toContainText('My own words');
  });

  test('fills a chat that was not open yet, in place of its stored draft', async ({ page, app }) => {
    await app.openSignedIn('/chat');
    await composer(page).fill('An older draft');
    await app.leave();
    await app.open(`/agents/${DEMO_AGENTS.news}`);
    await expect(page.getByRole('heading', { name: 'Morning news digest' })).toBeVisible();
    await button(page, 'Open in Chat').click();

    await openSidebar(page);
    await expect(page.getByTestId('sidebar-chats')).toContainText('Trip to Lisbon');
    await expect(composer(page)).toHaveValue(/^Give me five headlines/);
    await expect(composer(page)).toHaveCount(1);
  });
});

test('a team member shows six of nine plans, and why a review was refused', async ({ page, app, portal }) => {
  await app.openSignedIn('/team');
  await button(page, 'Mara member · Controller').click();
  await expect(page.getByText('9 plan records · Controller')).toBeVisible();
  await expect(page.getByText('Price list update')).toBeVisible();
  await expect(page.getByText('Tax return')).toBeHidden();

  portal.control.switchOn('review-refused', 1);
  await button(page, 'Request SIM Review').click();
  await expect(page.getByRole('alert')).toHaveText('A review is already running');
  const answered = page.waitForResponse('**/api/team/tool/execute');
  await button(page, 'Request SIM Review').click();
  expect((await answered).ok()).toBe(true);
  await expect(page.getByRole('alert')).toBeHidden();
});

test.describe('the solution hub', () => {
  test('deploys a solution, whose agent then shows', async ({ page, app }) => {
    await app.openSignedIn('/agents');
    await expect(page.getByText('3 reusable agents available')).toBeVisible();
    await openSection(page, 'Solution');
    await expect(page.getByText('3 marketplace entries · 1 deployments')).toBeVisible();
    await button(page, /^Contract review/).click();
    await button(page, /^Deploy Solution/).click();
    await expect(page.getByText('Status: Deployed')).toBeVisible();
    await expect(button(page, 'Redeploy Solution')).toBeVisible();

    await backButton(page).click();
    await openSection(page, 'Agent');
    await expect(button(page, /^Clause checker/)).toBeVisible();
  });

  test('points to the web portal after one refused request', async ({ page, app, portal }) => {
    portal.control.switchOn('solutions-403');
    await app.openSignedIn('/solutions');
    await expect(page.getByText(/only available on the web portal/)).toBeVisible();
    expect(portal.control.requests({ path: '/api/solution-hub/catalog' })).toHaveLength(1);
  });
});

test('a refresh that fails leaves the solutions as they were, and says so', async ({ page, app, portal }) => {
  await app.openSignedIn('/solutions');
  await expect(button(page, /^Contract review/)).toBeVisible();
  portal.control.addFault({ path: '/api/solution-hub/catalog', status: 500, body: { error: 'Out of order' } });
  await page.clock.install();
  await page.clock.fastForward(60_000);
  await app.leave();
  await app.comeBack();
  await expect(page.getByRole('alert')).toHaveText('Out of order');
  await expect(button(page, /^Contract review/)).toBeVisible();
  portal.control.clearFaults();
  await button(page, 'Try again').click();
  await expect(page.getByRole('alert')).toBeHidden();
});

for (const [path, request, hidden, loaded] of [
  ['/knowledgebase', ENTRIES, /entries/, 'Travel expenses'],
  ['/agents', '/api/storage?type=agent', /reusable agents|No agents/, 'Proofreader'],
  ['/team', '/api/storage?type=agent', /experts loaded|No team members/, 'Mara'],
  ['/solutions', '/api/solution-hub/catalog', /entries/, 'Contract review'],
  [`/team/${DEMO_AGENTS.member}`, '/api/team/plans', /\d plan records/, 'Close the quarter'],
  ['/solutions/meeting-notes', '/api/solution-hub/deployments', /^Status:/, 'Status: Deployed'],
] as const) {
  test(`${path} shows a failed load as a failure, with a retry`, async ({ page, app, portal }) => {
    portal.control.addFault({ path: request, status: 500, body: { error: 'Out of order' } });
    await app.openSignedIn(path);
    await expect(page.getByRole('alert')).toHaveText('Out of order');
    await expect(page.getByText(hidden)).toBeHidden();
    portal.control.clearFaults();
    await button(page, 'Try again').click();
    await expect(page.getByText(loaded, { exact: true }).first()).toBeVisible();
  });
}

for (const [section, id, title] of [
  ['knowledgebase', DEMO_NOTES.personal, 'Travel expenses'],
  ['agents', DEMO_AGENTS.news, 'Morning news digest'],
  ['team', DEMO_AGENTS.member, 'Mara'],
  ['solutions', 'meeting-notes', 'Meeting notes'],
] as const) {
  test(`after a reload, back leads from "${title}" to /${section}`, async ({ page, app }) => {
    await app.openSignedIn(`/${section}/${id}`);
    await expect(page.getByRole('heading', { name: title })).toBeVisible();
    await expectAccessible(page);
    await backButton(page).click();
    await expect(page).toHaveURL(new RegExp(`/${section}$`));
    await expect(button(page, new RegExp(`^${title} `)).last()).toBeVisible();
    await expectAccessible(page);
  });
}
