import { createServer } from 'node:http';
import type { Locator, Page } from '@playwright/test';
import { listenLocally } from '../portal/http/listenLocally.ts';
import { createWebFiles } from '../portal/http/webFiles.ts';
import { DEMO } from '../portal/seed/accounts.ts';
import { WEB_DIR } from '../scripts/support/webDirs.ts';
import { expectAccessible } from './support/accessibility.ts';
import { composer, openChat, sheetsGone } from './support/chat.ts';
import { listRow } from './support/chatList.ts';
import { expect, test } from './support/fixtures.ts';
import { holdRequests } from './support/holdRequests.ts';
import { pressNext } from './support/keys.ts';
import { messageRow, messageRows, openChatByTitle } from './support/messageList.ts';
import { chatRow, openSidebar } from './support/sidebar.ts';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
const radio = (page: Page, name: string) => page.getByRole('radio', { name });
const sections = (page: Page) => page.getByRole('navigation').getByRole('button');
const offlineBanner = (page: Page) => page.getByText("You're offline");
const expectScheme = (page: Page, scheme: string) => expect(page.locator('html')).toHaveCSS('color-scheme', scheme);

test.describe('in a German browser', () => {
  test.use({ locale: 'de-AT' });

  test('the app starts in German, and a switch to English outlives a reload', async ({ page, app, portal }) => {
    portal.control.patchSettings({ preferredLanguage: null });
    await app.open();
    await expect(page.locator('html')).toHaveAttribute('lang', 'de');

    await app.openSignedIn('/settings');
    await button(page, 'Sprache').click();
    await radio(page, 'English').click();
    await expect(heading(page, 'Language')).toBeVisible();
    await expect.poll(() => portal.control.readSettings().preferredLanguage).toBe('en');

    // The portal doesn't answer here, so the choice must come from the device's store.
    portal.control.switchOn('storage-500');
    await page.reload();
    await expect(radio(page, 'English')).toBeChecked();
    await expect(page.locator('html')).toHaveAttribute('lang', 'en');
    await expectAccessible(page);
    await button(page, 'Go back').click();
    await expect(heading(page, 'Settings')).toBeVisible();
  });
});

test.describe('appearance', () => {
  test.beforeEach(async ({ page, app, portal }) => {
    portal.control.patchSettings({ darkMode: 'dark' });
    await app.openSignedIn('/settings');
    await expectScheme(page, 'dark');
  });

  test("the account's mode comes on, and a choice shows at once and is kept @tablet", async ({ page, portal }) => {
    await expectAccessible(page);
    portal.control.switchOn('settings-save-slow');
    await button(page, 'Light').click();
    await expectScheme(page, 'light');
    await expect(button(page, 'Dark')).toBeDisabled();
    await expect(button(page, 'Light')).toBeFocused();
    expect(portal.control.readSettings().darkMode).toBe('dark');

    await expect.poll(() => portal.control.readSettings().darkMode).toBe('light');
    await page.reload();
    await expect(button(page, 'Light')).toHaveAttribute('aria-pressed', 'true');
    await expectScheme(page, 'light');
    await expectAccessible(page);
  });

  test('a failed save keeps the choice, says so and can be tried again', async ({ page, portal }) => {
    portal.control.switchOn('settings-save-500', 1);
    await button(page, 'Light').click();
    await expect(page.getByRole('alert')).toContainText('Storage is busy');
    await expectScheme(page, 'light');

    await button(page, 'Try again').click();
    await expect.poll(() => portal.control.readSettings().darkMode).toBe('light');
    await expect(page.getByRole('alert')).toBeHidden();
  });
});

test('a screen that opens gets the focus at its heading, and Back returns it to where it was @tablet', async ({
  page,
  app,
}) => {
  for (const { from, name, titles } of [
    { from: '/settings', name: 'Timezone', titles: ['Timezone', 'Settings'] },
    // The article has its list's path, and the list must still count as another screen.
    { from: '/settings/help-docs', name: 'Getting started', titles: ['Help & Docs', 'Help & Docs'] },
    // On a tablet, the studio's first field would take the focus that the closed screen leaves behind.
    { from: '/studio', name: 'Open library', titles: ['Media', 'Secure Media Suite'] },
  ]) {
    await app.openSignedIn(from);
    await button(page, name).press('Enter');
    await expect(page.locator('h1:focus')).toBeVisible();
    await expect(page).toHaveTitle(`${titles[0]} – Brimora`);
    await pressNext(button(page, 'Go back'));
    await expect(button(page, name)).toBeFocused();
    await expect(page).toHaveTitle(`${titles[1]} – Brimora`);
  }
});

test('a click that leads to a chat gives the composer the focus, a key or a finger does not', async ({ page, app }) => {
  await app.openSignedIn('/chat');
  const newChat = button(page, 'New chat');
  await newChat.press('Enter');
  await expect(newChat).toBeFocused();
  await newChat.click();
  await expect(composer(page)).toBeFocused();

  const toggle = button(page, 'Open navigation menu');
  await openSidebar(page);
  await chatRow(page, 'Boiling an egg').tap();
  await expect(toggle).toBeFocused();
  await openChat(page, 'Trip to Lisbon');
  await expect(composer(page)).toBeFocused();

  await openSidebar(page);
  await button(page, 'See more').click();
  await listRow(page, 'Boiling an egg').click();
  await expect(composer(page)).toBeFocused();
});

test.describe('where the browser is slow to take the closed drawer out of its history', () => {
  test.beforeEach(({ page }) =>
    // As Firefox does while it draws the next screen.
    page.addInitScript(() => {
      const go = history.go.bind(history);
      history.go = (steps) => void setTimeout(() => go(steps), 150);
    }),
  );

  test('the whole chat list stays open', async ({ page, app }) => {
    await app.openSignedIn('/chat');
    await openSidebar(page);
    const isForgotten = page.evaluate(() => new Promise((done) => addEventListener('popstate', () => done(true))));
    await button(page, 'See more').click();
    await isForgotten;
    await expect(listRow(page, 'Boiling an egg')).toBeVisible();
    await page.goBack();
    await expect(composer(page)).toBeInViewport();
  });

  test('a new chat opens from another section, and Back leads there', async ({ page, app }) => {
    await app.openSignedIn('/settings');
    await openSidebar(page);
    await button(page, 'Create New').click();
    await page.getByRole('menuitem', { name: 'Chat' }).click();
    await expect(page).toHaveURL(/\/chat$/);
    // A late step back would come now.
    await page.waitForTimeout(300);
    await expect(composer(page)).toBeInViewport();
    await page.goBack();
    await expect(heading(page, 'Settings')).toBeInViewport();
  });
});

test("the browser's Back leads to where one came from, also after a reload @tablet", async ({ page, app, portal }) => {
  portal.control.setPublicConfig({ featureFlags: { secureMediaStudio: true, knowledgebase: true } });
  await app.openSignedIn('/chat');
  const expectPath = (path: string) => expect(page).toHaveURL(new RegExp(`${path}$`));
  async function goTo(name: string, path: string) {
    await openSidebar(page);
    await button(page, name).click();
    await expectPath(path);
  }
  await goTo('See more', '/chats');
  await listRow(page, 'Trip to Lisbon').click();
  await expectPath('/chat');
  await goTo('Secure Media Suite', '/studio');
  await goTo('Chat', '/chat');
  await goTo('Knowledgebase', '/knowledgebase');
  for (const path of ['/chat', '/studio', '/chat', '/chats']) {
    await page.goBack();
    await expectPath(path);
  }

  await page.reload();
  await button(page, 'Back').click();
  await expectPath('/chat');
  await page.goForward();
  await expectPath('/chats');
});

test('a long chat shows its end again after another screen has covered it, whichever way one returns @tablet', async ({
  page,
  app,
  portal,
}) => {
  for (const title of ['Apples', 'Pears']) {
    portal.control.addConversation({ title, messages: Array.from({ length: 30 }, (_, n) => `${title} ${n}.`) });
  }
  const expectEndOf = (title: string) => expect(messageRow(page, `${title} 29.`)).toBeInViewport({ ratio: 1 });
  async function chooseFromList(title: string) {
    await openSidebar(page);
    await button(page, 'See more').click();
    await listRow(page, title).click();
    await expectEndOf(title);
  }
  await app.openSignedIn('/chat');
  await openChatByTitle(page, 'Apples');
  await expectEndOf('Apples');

  await chooseFromList('Apples');
  await chooseFromList('Pears');
  await page.goBack();
  await listRow(page, 'Pears').click();
  await expectEndOf('Pears');
  await page.goBack();
  await expect(listRow(page, 'Pears')).toBeVisible();
  await page.goForward();
  await expectEndOf('Pears');
});

test("in the system's high-contrast colours, what is on still differs from what is off", async ({ page, app }) => {
  const styleOf = (control: Locator, name: 'backgroundColor' | 'outlineStyle') =>
    control.evaluate((element, property) => getComputedStyle(element)[property], name);
  await page.emulateMedia({ forcedColors: 'active' });
  await app.openSignedIn('/settings/priming');
  const switches = page.getByRole('switch');
  expect(await styleOf(switches.and(page.locator('[aria-checked=true]')).first(), 'backgroundColor')).not.toBe(
    await styleOf(switches.and(page.locator('[aria-checked=false]')).first(), 'backgroundColor'),
  );
  await app.openSignedIn('/settings');
  const styles = ['Light', 'Dark', 'System'].map((name) => styleOf(button(page, name), 'outlineStyle'));
  expect((await Promise.all(styles)).toSorted()).toEqual(['none', 'none', 'solid']);

  await app.openSignedIn('/chat');
  await button(page, 'Select model').click();
  const models = page.getByRole('dialog').getByRole('group').getByRole('button');
  await expect(models.and(page.locator('[aria-current=true]'))).toHaveCSS('outline-style', 'solid');
  await expect(models.and(page.locator('[aria-current=false]')).first()).toHaveCSS('outline-style', 'none');
});

test.describe('the sidebar', () => {
  test('stays from 768 points on, slides in below, and lists only the chat by itself', async ({
    page,
    app,
    portal,
  }) => {
    portal.control.setPublicConfig({});
    await app.openSignedIn('/settings');
    const toggle = button(page, 'Open navigation menu');

    await page.setViewportSize({ width: 768, height: 844 });
    await expect(sections(page)).toHaveText(['Chat']);
    await expect(sections(page)).toBeInViewport({ ratio: 1 });
    await expect(heading(page, 'Settings')).toBeInViewport();
    await expect(toggle).toBeHidden();

    await page.setViewportSize({ width: 767, height: 844 });
    await expect(sections(page)).toHaveCount(0);
    await toggle.click();
    await sections(page).click();
    await expect(page).toHaveURL(/\/chat$/);
    await expect(sections(page)).toHaveCount(0);
  });

  test('takes the focus when it opens and gives it back on Escape', async ({ page, app }) => {
    await app.openSignedIn('/settings');
    const toggle = button(page, 'Open navigation menu');
    await expect(toggle).toBeVisible();
    await page.keyboard.press('Tab');
    await expect(toggle).toBeFocused();

    await page.keyboard.press('Enter');
    await expect(sections(page).first()).toBeInViewport({ ratio: 1 });
    await page.keyboard.press('Tab');
    await expect(page.getByTestId('sidebar').locator(':focus')).toHaveCount(1);
    await expectAccessible(page);
    await page.keyboard.press('Escape');
    await expect(toggle).toBeFocused();
  });

  test('lists what the portal enables, and leads to the settings @tablet-only', async ({ page, app, portal }) => {
    portal.control.setPublicConfig({ featureFlags: { agentManagement: true }, teamMembersEnabled: true });
    await app.openSignedIn();
    await expect(sections(page)).toHaveText(['Chat', 'Agent Management', 'Team Members']);
    await button(page, 'Team Members').click();
    await expect(button(page, 'Team Members')).toHaveAttribute('aria-current', 'page');
    await expectAccessible(page);

    await button(page, 'Ada Lindqvist, Settings').click();
    await expect(page.getByText(/^Version /)).toBeVisible();
    await expect(page.locator('[aria-current]')).toHaveCount(0);
  });
});

test.describe('the offline banner', () => {
  /** Two saves, from two screens, that fail. */
  async function failTwice(page: Page, breakPortal: () => unknown): Promise<void> {
    await button(page, 'Language').click();
    await expect(radio(page, 'English')).toBeChecked();
    await breakPortal();
    await radio(page, 'English').click();
    await expect(page.getByRole('alert').first()).toBeVisible();
    await button(page, 'Go back').click();
    await button(page, 'Dark').click();
    await expect(button(page, 'Try again')).toBeVisible();
  }

  test.beforeEach(async ({ page, app }) => {
    await page.clock.install();
    await app.openSignedIn('/settings');
  });

  test('shows while the portal is away and goes by itself', async ({ page, portal }) => {
    await failTwice(page, () => portal.pause());
    await expect(offlineBanner(page)).toBeVisible();
    await expectAccessible(page);
    await portal.resume();
    await expect(offlineBanner(page)).toBeHidden({ timeout: 12_000 });
  });

  test('goes at once on Retry', async ({ page, portal }) => {
    await failTwice(page, () => portal.pause());
    await expect(offlineBanner(page)).toBeVisible();
    // The clock is stopped, so no automatic probe can clear the banner.
    await page.clock.pauseAt(Date.now() + 1000);
    await portal.resume();
    await button(page, 'Retry').click();
    await expect(offlineBanner(page)).toBeHidden({ timeout: 2000 });
  });

  test('stays away while the portal answers 503', async ({ page, portal }) => {
    await failTwice(page, () => portal.control.switchOn('unavailable'));
    await expect(offlineBanner(page)).toBeHidden();
  });
});

test.describe('the way to the sign-in hub', () => {
  test('a forced logout on a pushed screen leads there, and "back" does not return', async ({ page, app, portal }) => {
    await app.openSignedIn('/settings');
    await button(page, 'Language').click();
    await expect(radio(page, 'English')).toBeChecked();
    portal.control.endSession();
    await radio(page, 'English').click();
    await expect(page).toHaveURL(/\/login$/);
    await expect(page.getByText('Appearance')).toHaveCount(0);

    await page.goBack();
    await expect(page).not.toHaveURL(/settings/);
  });

  test('signing out leads there', async ({ page, app }) => {
    await app.openSignedIn('/settings');
    await button(page, 'Sign out').click();
    await expect(page).toHaveURL(/\/login$/);
  });

  test('a signed-out start leads there from any address, and asks for no data', async ({ page, app, portal }) => {
    for (const path of ['/', '/settings', '/settings/language', '/media/collection/7', '/no/such/page']) {
      await app.open(path);
      await expect(page).toHaveURL(/\/login$/);
    }
    expect(portal.control.requests({ path: '/api/storage' })).toEqual([]);
  });
});

const testWithPageErrors = test.extend({ failOnPageErrors: ({ page: _page }, provide) => provide() });

// Behind that message, the rest of the app fails.
testWithPageErrors('a browser without what the app needs says that it is too old', async ({ page, app }) => {
  await page.addInitScript(() => Reflect.deleteProperty(HTMLElement.prototype, 'inert'));
  await app.open();
  await expect(page.getByRole('heading', { name: 'This browser is too old' })).toBeVisible();
  await expectAccessible(page);
});

for (const status of [401, 302]) {
  testWithPageErrors(`a proxy that answers ${status} can show its own sign-in`, async ({ page, app, portal }) => {
    await app.open('/login-public');
    await page.reload();
    await page.locator('[autocomplete=username]').fill(DEMO.email);
    await page.locator('[autocomplete=current-password]').fill(DEMO.password);
    // While a laptop sleeps, only the date goes on.
    await page.evaluate(() => void (Date.now = () => performance.timeOrigin + performance.now() + 3_600_000));
    const headers = { Location: portal.url.replace('localhost', '127.0.0.1') };
    await page.route(`${portal.url}/**`, (route) => {
      const getsPage = status === 401 && !route.request().headers().accept?.includes('json');
      return route.fulfill({ status: getsPage ? 403 : status, headers });
    });
    const reload = page.waitForRequest((request) => request.isNavigationRequest());
    await page.keyboard.press('Enter');
    await reload;
  });
}

testWithPageErrors('an old page whose script is gone gives way to the newest', async ({ page, app }) => {
  await page.route(/entry-\w+\.js$/, (route) => route.fulfill({ status: 404 }), { times: 1 });
  await app.open();
  await expect(button(page, 'Log in')).toBeVisible();
});

testWithPageErrors("a tab that is restored while the server fails doesn't keep the failure", async ({ page }) => {
  const serveWebFile = createWebFiles(WEB_DIR);
  let isDown = false;
  // Playwright's own answers would switch the cache off.
  const server = createServer((request, response) => {
    if (isDown) response.writeHead(503).end('Down');
    else void serveWebFile(request, response);
  });
  const listening = await listenLocally(server, 0);
  await page.goto(`http://localhost:${listening.port}/login`);
  for (isDown of [true, false]) {
    await page.goto('about:blank');
    const renewal = page.waitForResponse(
      (answer) => /login/.test(answer.url()) && answer.request().resourceType() === 'fetch',
    );
    await page.goBack();
    await expect(button(page, 'Log in')).toBeVisible();
    await renewal;
  }
  await listening.close();
});

testWithPageErrors("a server that answers only requests for HTML isn't taken for a proxy", async ({ page, app }) => {
  await app.open('/login-public');
  await page.route(
    ({ pathname }) => pathname === '/login-public',
    (route) =>
      route.request().headers().accept?.includes('text/html') ? route.continue() : route.fulfill({ status: 401 }),
  );
  await page.locator('[autocomplete=username]').fill(DEMO.email);
  await page.locator('[autocomplete=current-password]').fill('wrong');
  await page.keyboard.press('Enter');
  await expect(page.getByText('Invalid email or password.')).toBeVisible();
});

testWithPageErrors('a server that has its page only for a page load gets one reload', async ({ page, app, portal }) => {
  await app.openSignedIn('/chat');
  await page.route(
    ({ pathname }) => pathname === '/chat',
    (route) => (route.request().isNavigationRequest() ? route.continue() : route.fulfill({ status: 401 })),
  );
  portal.control.endSession();
  const reload = page.waitForRequest((request) => request.isNavigationRequest());
  await composer(page).fill('Hello');
  await page.keyboard.press('Enter');
  await reload;
  await expect(button(page, 'Log in')).toBeVisible();
});

test.describe('without its second script', () => {
  const SECOND_SCRIPT = /lazyBundle-\w+\.js$/;
  const toolsButton = (page: Page) => button(page, /^Tools: /);

  // React logs the error that a screen's boundary catches.
  testWithPageErrors('a screen says that it failed and comes with a reload', async ({ page, app }) => {
    await page.route(SECOND_SCRIPT, (route) => route.abort());
    await app.openSignedIn('/chat');
    await openSidebar(page);
    await page.getByRole('button', { name: /, Settings$/ }).click();
    await expect(page.getByText('This screen could not be opened.')).toBeVisible();
    await page.unroute(SECOND_SCRIPT);
    await button(page, 'Reload').click();
    await expect(button(page, 'Language')).toBeVisible();
  });

  test('the chat says what failed, keeps what is typed, and comes with "Try again"', async ({ page, app }) => {
    await page.route(SECOND_SCRIPT, (route) => route.abort());
    await app.openSignedIn('/chat');
    await openChat(page, 'Trip to Lisbon');
    await composer(page).fill('Kept');
    await toolsButton(page).click();
    await expect(page.getByRole('dialog').getByText("The server can't be reached.")).toBeVisible();
    await page.keyboard.press('Escape');
    await sheetsGone(page);

    await page.unroute(SECOND_SCRIPT);
    await button(page, 'Try again').click();
    await expect(messageRows(page).first()).toBeVisible();
    await expect(composer(page)).toHaveValue('Kept');
  });

  test('a sheet that is asked for early comes by itself, and hands the focus back', async ({ page, app }) => {
    const release = await holdRequests(page, 'GET', SECOND_SCRIPT);
    await app.openSignedIn('/chat');
    await composer(page).fill('Early');
    await toolsButton(page).click();
    await expect(page.getByRole('dialog').getByRole('progressbar')).toBeVisible();
    release();
    await expect(page.getByRole('dialog').getByRole('heading', { name: 'Tools' })).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(composer(page)).toBeFocused();
    await expect(composer(page)).toHaveValue('Early');
  });
});
