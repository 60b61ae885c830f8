import { expect, type Page } from '@playwright/test';
import { DEMO } from '../../portal/seed/accounts.ts';

// These match both languages, since an account's language overrides the browser's.
const LOG_IN = /^(Log in|Anmelden)$/;
const SIGN_OUT = /^(Sign out|Abmelden)$/;
const OPEN_NAVIGATION = /^(Open navigation menu|Navigationsmenü öffnen)$/;
const USER_PILL = /, (Settings|Einstellungen)$/;

/** Signs in through the form, without a reload. Tests that aren't about signing in use `app.openSignedIn`. */
export async function signIn(page: Page, { email, password }: { email: string; password: string } = DEMO) {
  await page.getByRole('button', { name: LOG_IN }).click();
  await page.locator('[autocomplete=username]').fill(email);
  await page.locator('[autocomplete=current-password]').fill(password);
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/\/chat$/);
}

/** From a main section through the sidebar, without a reload. */
export async function openSettings(page: Page) {
  const toggle = page.getByRole('button', { name: OPEN_NAVIGATION });
  const userPill = page.getByRole('button', { name: USER_PILL });
  await expect(toggle.or(userPill).first()).toBeVisible();
  if (await toggle.isVisible()) await toggle.click();
  await userPill.click();
  await expect(page).toHaveURL(/\/settings$/);
}

/** From a main section to the hub, without a reload. */
export async function signOut(page: Page) {
  if (!page.url().endsWith('/settings')) await openSettings(page);
  await page.getByRole('button', { name: SIGN_OUT }).click();
  await expect(page).toHaveURL(/\/login$/);
}
