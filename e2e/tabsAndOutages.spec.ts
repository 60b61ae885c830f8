import { DEMO, DEMO_PASSWORD, SECOND_USER as ZOE } from '../portal/seed/accounts.ts';
import { button, closeSheet, composer, openChat } from './support/chat.ts';
import { expect, test } from './support/fixtures.ts';
import { chatRow, chooseChatAction, openSidebar } from './support/sidebar.ts';
import { signIn, signOut } from './support/signIn.ts';

test('a tab follows the sign-out and the sign-in of another, and leaves no text behind', async ({
  page,
  app,
  context,
  portal,
}) => {
  await app.open();
  await signIn(page);
  await composer(page).fill('Private to Ada');
  const other = await context.newPage();
  await other.goto(portal.url);
  await signOut(other);
  await expect(page.getByText('You were signed out in another tab.')).toBeVisible();

  await signIn(other, ZOE);
  await expect(page).toHaveURL(/\/chat$/);
  await expect(composer(page)).toHaveValue('');
  await expect(page.getByText(`Hi ${ZOE.firstName}`)).toBeVisible();
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain('Private to Ada');
  expect(JSON.stringify(portal.control.listConversations(ZOE.email))).not.toContain('Private to Ada');
});

test('a page that the browser brings back after a sign-out and a sign-in shows the new account', async ({
  page,
  app,
  context,
  portal,
}) => {
  // No page hears of the others while it is away.
  await context.addInitScript(() => Reflect.set(BroadcastChannel.prototype, 'postMessage', () => {}));
  await app.openSignedIn('/chat');
  await expect(page.getByText('Hi Ada')).toBeVisible();
  const other = await context.newPage();
  await other.goto(portal.url);
  await signOut(other);
  await signIn(other, ZOE);
  await other.close();
  await page.evaluate(() => dispatchEvent(new PageTransitionEvent('pagehide', { persisted: true })));
  await page.evaluate(() => dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true })));
  await expect(page.getByText(`Hi ${ZOE.firstName}`)).toBeVisible();
});

test('two tabs whose token has run out refresh once', async ({ page, app, context, portal }) => {
  await app.openSignedIn('/chat');
  const other = await context.newPage();
  await other.goto(portal.url);
  for (const tab of [page, other]) await expect(tab.getByText('Hi Ada')).toBeVisible();

  portal.control.expireTokens();
  portal.control.addFault({ path: '/api/auth/keycloak-token-refresh', delayMs: 3000 });
  await Promise.all([page, other].map((tab) => tab.reload()));
  for (const tab of [page, other]) await openChat(tab, 'Boiling an egg');
  const sentTokens = portal.control
    .requests({ path: '/api/auth/keycloak-token-refresh' })
    .map(({ body }) => JSON.stringify(body));
  expect(sentTokens).toEqual([...new Set(sentTokens)]);
  await expect(other.getByText('Six and a half minutes')).toBeVisible();
});

test('a reloaded tab comes back to its own chat, not to that of another tab', async ({
  page,
  app,
  context,
  portal,
}) => {
  portal.control.patchSettings({ restoreLastConversationOnReload: true });
  await app.openSignedIn('/chat');
  await openChat(page, 'Boiling an egg');
  const other = await context.newPage();
  await other.goto(portal.url);
  await openChat(other, 'Trip to Lisbon');
  await page.reload();
  await expect(page.getByText('Six and a half minutes')).toBeVisible();
});

test.describe('with organisations', () => {
  test.use({ portalOptions: { https: true } });

  test('an organisation’s password waits for a late domain list, and is not sent', async ({ page, app, portal }) => {
    const list = Promise.withResolvers<void>();
    await page.route('**/api/auth/enterprise-domains', async (route) => {
      await list.promise;
      await route.continue();
    });
    await app.open('/login-public');
    await page.locator('[autocomplete=username]').fill('hank@globex.example');
    await page.locator('[autocomplete=current-password]').fill(DEMO_PASSWORD);
    await page.keyboard.press('Enter');
    await expect(button(page, 'Log in')).toHaveAttribute('aria-busy', 'true');
    list.resolve();
    await expect(page.getByRole('button', { name: /Globex/ })).toBeVisible();
    expect(portal.control.requests({ path: '/api/auth/keycloak-direct-login' })).toEqual([]);
  });
});

test('what failed while the portal was away is read again when it returns, also after a while of 503s', async ({
  page,
  app,
}) => {
  await page.route('**/api/**', (route) => route.abort());
  await app.openSignedIn('/chat');
  await button(page, 'Select model').click();
  await expect(page.getByRole('dialog').getByRole('alert')).toContainText('Could not load the models');
  await closeSheet(page);
  await openSidebar(page);
  await expect(page.getByTestId('sidebar').getByRole('alert')).toBeVisible();

  await page.route('**/api/**', (route) => route.fulfill({ status: 503 }));
  await expect(page.getByText("You're offline")).toBeHidden({ timeout: 20_000 });
  await expect(page.getByTestId('sidebar').getByRole('alert')).toContainText("isn't answering properly");
  await page.unroute('**/api/**');
  await expect(chatRow(page, 'Boiling an egg')).toBeVisible({ timeout: 20_000 });
  await expect(page.getByRole('navigation').getByRole('button')).toHaveCount(6);
  await expect(page.getByTestId('sidebar').getByRole('alert')).toHaveCount(0);
});

test('a silent portal ends the wait of "Log in", which keeps the focus', async ({ page, app }) => {
  await page.clock.install();
  await page.route('**/keycloak-direct-login', () => {});
  await app.open('/login-public');
  await page.locator('[autocomplete=username]').fill(DEMO.email);
  await page.locator('[autocomplete=current-password]').fill(DEMO.password);
  const sent = page.waitForRequest('**/keycloak-direct-login');
  await button(page, 'Log in').press('Enter');
  await sent;
  await page.clock.fastForward(30_000);
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(button(page, 'Log in')).toBeFocused();
});

test('a proxy’s page reads as a sentence, and a chat that is gone can be deleted', async ({ page, app, portal }) => {
  await app.openSignedIn('/chat');
  await openSidebar(page);
  const deletion = { method: 'DELETE', path: '/api/storage', times: 1 };
  portal.control.addFault(
    { ...deletion, status: 503, body: '<html><head><title>503</title>' },
    { ...deletion, status: 404 },
  );
  await chooseChatAction(page, 'Boiling an egg', 'Delete chat');
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /^Delete/ })
    .click();
  await expect(page.getByRole('dialog').getByRole('alert')).toHaveText(/^The server isn't answering properly/);
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /^Delete/ })
    .click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});
