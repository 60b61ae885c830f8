import { expect, type Locator, type Page } from '@playwright/test';
import { pressNext } from './keys.ts';

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
export const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });

const MAX_TAB_STOPS = 60;

/** Fails when the keyboard can't reach the control. */
export async function tabTo(control: Locator): Promise<void> {
  const hasFocus = () => control.evaluate((element) => element === document.activeElement);
  for (let stop = 0; stop < MAX_TAB_STOPS && !(await hasFocus()); stop++) await control.page().keyboard.press('Tab');
  await expect(control).toBeFocused();
}

export async function pressByKeyboard(control: Locator, key = 'Enter'): Promise<void> {
  await tabTo(control);
  await control.page().keyboard.press(key);
}

/** Presses a control that opens the sign-in window, and returns that window once it shows the portal's choices. */
export async function openSignInWindow(control: Locator): Promise<Page> {
  const [popup] = await Promise.all([control.page().waitForEvent('popup'), pressNext(control)]);
  await expect(button(popup, 'Continue')).toBeVisible();
  return popup;
}

/** The app closes the window as soon as it has the answer, which can be before the click has returned. */
export async function answerSignInWindow(popup: Page, choice: string): Promise<void> {
  await Promise.all([popup.waitForEvent('close'), button(popup, choice).click({ noWaitAfter: true })]);
}
