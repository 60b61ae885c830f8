// What can happen to the browser's database of secrets between two uses.
import type { Page, Response } from '@playwright/test';
import { SECOND_USER } from '../portal/seed/accounts.ts';
import { button, composer, openChat } from './support/chat.ts';
import { expect, test } from './support/fixtures.ts';
import { signIn } from './support/signIn.ts';

/** Opens the database at its next version, as a repair does, and changes it there. */
function changeDatabase(page: Page, damage: 'key' | 'entries'): Promise<void> {
  return page.evaluate(async (damaged) => {
    const request = indexedDB.open('brimora-secure-store', 2);
    await new Promise<void>((resolve, reject) => {
      request.onerror = () => reject(request.error);
      request.onupgradeneeded = () => {
        if (damaged === 'entries') request.result.deleteObjectStore('entries');
        else request.transaction?.objectStore('keys').put('no key', 'sealing');
      };
      request.onsuccess = () => resolve(request.result.close());
    });
  }, damage);
}

test.describe('requests go on', () => {
  test.beforeEach(async ({ page, app, context }) => {
    await context.addInitScript(() => {
      const open = indexedDB.open.bind(indexedDB);
      indexedDB.open = (...args) => {
        const request = open(...args);
        request.addEventListener('success', () => Object.assign(globalThis, { database: request.result }));
        return request;
      };
    });
    await app.openSignedIn('/settings');
    await expect(button(page, 'Dark')).toBeEnabled();
  });

  async function choose(page: Page, mode: string): Promise<void> {
    const isSave = (answer: Response) => answer.request().method() === 'POST' && answer.url().includes('type=settings');
    const saved = page.waitForResponse((answer) => isSave(answer) && answer.ok());
    await button(page, mode).click();
    await saved;
    await expect(button(page, mode)).toHaveAttribute('aria-pressed', 'true');
    await expect(page.getByRole('alert')).toHaveCount(0);
  }

  test('after the browser has closed the database', async ({ page }) => {
    await page.evaluate('database.close()');
    await choose(page, 'Dark');
  });

  test('with refreshed tokens on a full disk, where the first write closes the database for good, in all tabs', async ({
    page,
    context,
    portal,
  }) => {
    const { control } = portal;
    const other = await context.newPage();
    // Waits until this tab is idle: a request under way would bring it the next tokens.
    await other.goto(`${portal.url}/settings`, { waitUntil: 'networkidle' });
    await expect(button(other, 'Dark')).toBeEnabled();
    control.expireTokens();
    await choose(page, 'Dark');

    await page.evaluate(`{
      const fail = () => { throw new Error('No space left'); };
      IDBObjectStore.prototype.put = () => { database.close(); indexedDB.open = fail; fail(); };
    }`);
    await other.evaluate(`{
      database.close();
      indexedDB.open = () => { throw new Error('No space left'); };
      refreshesHeardOf = 0;
      new BroadcastChannel('brimora.session').onmessage = () => { refreshesHeardOf += 1; };
    }`);
    for (const mode of ['Light', 'Dark']) {
      control.expireTokens();
      await choose(page, mode);
    }
    // Until it has heard of the new tokens, this tab would refresh the old ones itself.
    await expect.poll(() => other.evaluate('refreshesHeardOf')).toBe(2);
    await choose(other, 'Light');
    expect(control.requests({ path: '/api/auth/keycloak-token-refresh' })).toHaveLength(3);
    control.expireTokens();
    await choose(other, 'Dark');
  });
});

for (const damage of ['key', 'entries'] as const) {
  test(`a sign-in mends a database with damaged ${damage}, and lasts`, async ({ page, app }) => {
    await app.open();
    await expect(button(page, 'Log in')).toBeVisible();
    await changeDatabase(page, damage);
    await page.reload();
    await signIn(page);
    await page.reload();
    await expect(page.getByText('Hi Ada')).toBeVisible();
  });
}

test.describe('when the data of the browser is cleared', () => {
  const clearData = (page: Page) =>
    page.evaluate(() => {
      localStorage.clear();
      indexedDB.deleteDatabase('brimora-secure-store');
    });

  test('all tabs lead to the sign-in, and none puts a text back on the device', async ({
    page,
    app,
    context,
    portal,
  }) => {
    await app.open();
    await signIn(page);
    const other = await context.newPage();
    await other.goto(portal.url);
    await openChat(other, 'Boiling an egg');
    await composer(other).fill('In the other tab');
    await composer(page).fill('Typed before');
    await app.leave();
    const texts = () => page.evaluate(() => JSON.stringify(localStorage));
    await expect.poll(texts).toContain('In the other tab');
    await clearData(page);
    await app.comeBack();
    for (const tab of [page, other]) await expect(tab.getByText('no longer stored on this device')).toBeVisible();
    expect(await texts()).not.toMatch(/Typed before|In the other tab/);
  });

  test('what is typed from then on is there after the next sign-in, alone', async ({ page, app, context, portal }) => {
    await app.open();
    await signIn(page);
    await openChat(page, 'Boiling an egg');
    await composer(page).fill('Typed before');
    const other = await context.newPage();
    await other.goto(`${portal.url}/settings/bug-report`);
    const report = other.getByRole('textbox', { name: 'Short summary' });
    await expect(report).toBeVisible();
    // This tells the other tab of the clearing, and not this one.
    await clearData(page);
    await report.fill('In the other tab');
    await expect.poll(() => page.evaluate(() => JSON.stringify(localStorage))).toContain('In the other tab');
    await composer(page).press('End');
    await composer(page).pressSequentially('Typed after');
    await app.leave();
    await page.reload();
    await signIn(page);
    await openChat(page, 'Boiling an egg');
    await expect(composer(page)).toHaveValue('Typed after');
  });

  test('another account that signs in then finds no text', async ({ page, app }) => {
    await app.open();
    await signIn(page);
    await clearData(page);
    await composer(page).fill('Private to Ada');
    await button(page, 'Send message').click();
    await signIn(page, SECOND_USER);
    await expect(composer(page)).toHaveValue('');
    expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain('Private to Ada');
  });
});
