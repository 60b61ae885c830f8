import type { Page } from '@playwright/test';
import { DEMO, DEMO_PASSWORD, ONE_TIME_CODE, SECOND_USER } from '../portal/seed/accounts.ts';
import type { RunningPortal } from '../portal/startPortal.ts';
import { expectAccessible } from './support/accessibility.ts';
import { answerSignInWindow, button, field, openSignInWindow, pressByKeyboard, tabTo } from './support/authScreens.ts';
import { expect, test } from './support/fixtures.ts';
import { openSettings, signIn, signOut } from './support/signIn.ts';

const CHAT = /\/chat$/;
const DIRECT_LOGIN = { path: '/api/auth/keycloak-direct-login' };
const alerts = (page: Page) => page.getByRole('alert');

async function logIn(page: Page, email: string, password: string): Promise<void> {
  await field(page, 'Email Address').fill(email);
  await field(page, 'Password').fill(password);
  await button(page, 'Log in').click();
}

/** Where the app asks for stored documents after a fresh start. */
async function storageOrigins(page: Page, { control }: RunningPortal): Promise<string[]> {
  const origins = () => control.requests({ method: 'GET', path: '/api/storage' }).map(({ origin }) => origin);
  control.clearRequests();
  await page.reload();
  await expect.poll(origins).not.toEqual([]);
  return [...new Set(origins())];
}

test.describe('with a password', () => {
  test('an empty form, a wrong password, the right one, and a reload @tablet', async ({ page, app, portal }) => {
    await app.open();
    await expect(button(page, 'Sign up for free')).toBeVisible();
    await expectAccessible(page);
    await button(page, 'Log in').click();
    await expect(field(page, 'Password')).toBeVisible();

    await button(page, 'Log in').click();
    await expect(alerts(page)).toHaveText(['Email is required', 'Password is required']);
    expect(portal.control.requests(DIRECT_LOGIN)).toEqual([]);
    await expectAccessible(page);

    await logIn(page, ` ${DEMO.email} `, 'not-her-password');
    await expect(alerts(page)).toHaveText(['Invalid email or password.']);
    await expect(field(page, 'Password')).toHaveValue('not-her-password');
    await button(page, 'Show password').click();
    await expect(field(page, 'Password')).not.toHaveAttribute('type', 'password');

    await logIn(page, DEMO.email, DEMO.password);
    await expect(page).toHaveURL(CHAT);
    expect(await storageOrigins(page, portal)).toEqual([portal.url]);
    await expect(page).toHaveURL(CHAT);
    await app.open('/login');
    await expect(page).toHaveURL(CHAT);
  });

  test('and a one-time code, by keyboard alone', async ({ page, app }) => {
    await app.open();
    await pressByKeyboard(button(page, 'Log in'));
    await tabTo(field(page, 'Email Address'));
    await page.keyboard.type(`otp@example.org\n${DEMO_PASSWORD}\n`);

    const code = field(page, '6-digit code');
    await expect(code).toBeFocused();
    await expect(code).toHaveAttribute('autocomplete', 'one-time-code');
    await page.keyboard.insertText('a87654321');
    await expect(code).toHaveValue('876543');
    await page.keyboard.press('Enter');
    await expect(alerts(page)).toHaveText(["That code didn't work. Please try again."]);
    await expectAccessible(page);

    await page.keyboard.press('ControlOrMeta+a');
    await page.keyboard.type(`${ONE_TIME_CODE}\n`);
    await expect(page).toHaveURL(CHAT);
  });

  test('that a password manager fills in and sends', async ({ page, app }) => {
    await app.open('/login-public');
    const form = page.locator('form');
    await form.locator('input[autocomplete=username]').fill(DEMO.email);
    await form.locator('input[type=password][autocomplete=current-password]').fill(DEMO.password);
    await form.evaluate((element: HTMLFormElement) => element.requestSubmit());
    await expect(page).toHaveURL(CHAT);
  });

  test('what is typed outlives a change of arrangement', async ({ page, app }) => {
    await app.open('/login-public');
    await field(page, 'Email Address').fill('ada@');
    const before = await field(page, 'Email Address').boundingBox();
    await page.setViewportSize({ width: 390, height: 1600 });
    await expect.poll(() => field(page, 'Email Address').boundingBox()).not.toEqual(before);
    await expect(field(page, 'Email Address')).toHaveValue('ada@');
    await expect(field(page, 'Email Address')).toBeFocused();
  });
});

test('the language menu switches the texts at once and is remembered', async ({ page, app }) => {
  await app.open();
  await pressByKeyboard(button(page, 'Current language: English'));
  await expect(page.getByRole('dialog')).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(button(page, 'Current language: English')).toBeFocused();

  await page.keyboard.press('Enter');
  await expect(button(page, 'English, English')).toHaveAttribute('aria-current', 'true');
  await page.waitForFunction(() => document.getAnimations().length === 0);
  await expectAccessible(page);
  await pressByKeyboard(button(page, 'Deutsch, German'));
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(button(page, 'Anmelden')).toBeVisible();
  await page.reload();
  await expect(button(page, 'Aktuelle Sprache: Deutsch')).toBeVisible();
});

test.describe('a session that ends', () => {
  const notice = (page: Page) => page.getByText('Your session has expired. Please sign in again.');

  test('elsewhere leads to the hub with a notice, and "back" does not return', async ({ page, app, portal }) => {
    await app.open();
    await signIn(page);
    await openSettings(page);
    await expect(button(page, 'Dark')).toBeEnabled();
    portal.control.endSession();
    // Any request reveals the ended session. The screen may have sent one already, and the button is then gone.
    await button(page, 'Dark').evaluateAll((found: HTMLElement[]) => found[0]?.click());
    await expect(notice(page)).toBeVisible();
    await expectAccessible(page);

    await page.goBack();
    await expect(page).not.toHaveURL(/\/(chat|settings)$/);
    await expect(button(page, 'Sign out')).toBeHidden();
  });

  test('leaves a half-filled form alone when word of it comes late', async ({ page, app, portal }) => {
    await app.openSignedIn('/settings');
    const answerLate = Promise.withResolvers<void>();
    await page.route(/type=settings/, async (route) => {
      await answerLate.promise;
      await route.fulfill({ status: 401, headers: { 'X-Session-Expired': '1' } });
    });
    const lateAnswer = page.waitForResponse((response) => response.status() === 401);
    await button(page, 'Dark').click();
    await signOut(page);

    await button(page, 'Log in').click();
    await field(page, 'Email Address').fill(DEMO.email);
    answerLate.resolve();
    await lateAnswer;
    await page.unrouteAll({ behavior: 'wait' });
    await field(page, 'Password').fill(DEMO.password);
    await page.keyboard.press('Enter');
    await expect(page).toHaveURL(CHAT);
    expect(portal.control.requests(DIRECT_LOGIN)).toHaveLength(1);
  });

  test("by signing out leaves nothing for the next user: name and settings are the second's", async ({ page, app }) => {
    await app.open();
    await signIn(page);
    await signOut(page);
    await expect(notice(page)).toBeHidden();

    await signIn(page, SECOND_USER);
    await openSettings(page);
    await expect(page.getByRole('heading', { name: 'Einstellungen' })).toBeVisible();
    await button(page, 'Navigationsmenü öffnen').click();
    await expect(button(page, 'Zoë Ångström, Einstellungen')).toBeVisible();
    await expect(page.getByText(DEMO.lastName)).toHaveCount(0);
  });
});

test.describe('at an organisation', () => {
  test.use({ portalOptions: { https: true } });

  test('with an identity provider: requests go there until the sign-out', async ({ page, app, portal }) => {
    await app.open('/login-public');
    await field(page, 'Email Address').fill('Grace@ACME.example');
    await expect(page.getByText('your organization uses Acme.')).toBeVisible();
    await expect(field(page, 'Password')).toBeHidden();
    await expectAccessible(page);

    await tabTo(button(page, 'Acme ID'));
    await answerSignInWindow(await openSignInWindow(button(page, 'Acme ID')), 'Refuse');
    await expect(alerts(page)).toHaveText(["Enterprise sign-in didn't complete. Please try again."]);
    await answerSignInWindow(await openSignInWindow(button(page, 'Acme ID')), 'Continue');
    await expect(page).toHaveURL(CHAT);
    expect(await storageOrigins(page, portal)).toEqual([portal.httpsUrl]);

    await signOut(page);
    await signIn(page);
    expect(await storageOrigins(page, portal)).toEqual([portal.url]);
  });

  test('with no identity provider: on to its portal, over HTTPS whatever is typed', async ({ page, app, portal }) => {
    const host = new URL(portal.httpsUrl ?? '').host;
    await app.open('/login-public');
    await field(page, 'Email Address').fill('hank@globex.example');
    await button(page, 'Continue on Globex').click();
    const address = field(page, 'Portal address');
    await expect(address).toHaveValue(host);
    await expect(page.getByText('Detected from hank@globex.example')).toBeVisible();

    await address.fill(' // ');
    await address.press('Enter');
    await expect(alerts(page)).toHaveText(['Enter your organization portal address.']);
    await address.fill(`HTTP://${host}/`);
    await (await openSignInWindow(address)).close();
    await expect(alerts(page)).toHaveText(['Sign-in was cancelled.']);
    await expectAccessible(page);

    await answerSignInWindow(await openSignInWindow(button(page, 'Continue to sign in')), 'Continue');
    await expect(page).toHaveURL(CHAT);
    expect(await storageOrigins(page, portal)).toEqual([portal.httpsUrl]);
  });
});

test("a link can't fill in the portal to sign in at", async ({ page, app }) => {
  const listed = page.waitForResponse('**/api/auth/enterprise-domains');
  await app.open('/login-enterprise?domain=evil.example&email=hank@globex.example');
  await listed;
  await expect(field(page, 'Portal address')).toHaveValue('');
  await expect(page.getByText('hank@globex.example')).toHaveCount(0);
});

test.describe('in a window of its own', () => {
  test('a social provider: only "continue" signs in, and closing says nothing', async ({ page, app }) => {
    await app.open('/login-public');
    const google = button(page, 'Continue with Google');
    await tabTo(google);
    for (const choice of ['Refuse', 'Wrong state', 'No token']) {
      const popup = await openSignInWindow(google);
      await expect(alerts(page)).toHaveCount(0);
      await expect(button(page, 'Continue with Apple')).toBeDisabled();
      await answerSignInWindow(popup, choice);
      await expect(alerts(page)).toHaveText(["Sign-in with Google didn't complete. Please try again."]);
      await expect(alerts(page)).toBeInViewport();
    }
    await (await openSignInWindow(google)).close();
    await expect(google).toBeEnabled();
    await expect(alerts(page)).toHaveCount(0);

    await answerSignInWindow(await openSignInWindow(google), 'Continue');
    await expect(page).toHaveURL(CHAT);
  });

  test('the browser sign-in: its failure shows above the form, but not on the next screen', async ({ page, app }) => {
    await app.open('/login-enterprise');
    await button(page, 'Sign in to public Brimora instead').click();
    await answerSignInWindow(await openSignInWindow(button(page, 'Use browser sign-in')), 'Refuse');
    await expect(alerts(page)).toHaveText(['The sign-in was refused']);
    await expectAccessible(page);

    await button(page, 'Back').click();
    await button(page, 'Log in').click();
    await expect(field(page, 'Password')).toBeVisible();
    await expect(alerts(page)).toHaveCount(0);
    await answerSignInWindow(await openSignInWindow(button(page, 'Use browser sign-in')), 'Continue');
    await expect(page).toHaveURL(CHAT);
  });

  test.describe('that a German browser blocks', () => {
    test.use({ locale: 'de-DE', colorScheme: 'dark' });

    test('says how to allow it', async ({ page, app, t }) => {
      await page.addInitScript(() => (window.open = () => null));
      await app.open('/login-public');
      const terms = page.waitForEvent('popup');
      await page.getByRole('link', { name: 'Nutzungsbedingungen' }).click();
      await (await terms).close();
      await button(page, 'Weiter mit Apple').click();
      // In a browser with a single window, `window.open` returns the app's own.
      await page.evaluate(() => void (window.open = () => window));
      await button(page, 'Im Browser anmelden').click();
      await expect(alerts(page)).toHaveText([
        t('common.mobileAuth.windowBlocked'),
        t('common.mobileAuth.windowBlocked'),
      ]);
      await expectAccessible(page);
    });
  });
});
