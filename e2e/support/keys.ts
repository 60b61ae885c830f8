import type { Locator, Page } from '@playwright/test';

/** Presses a control. The app ignores a quick second press of the same key, so this first presses another one. */
export async function pressNext(control: Locator, key = 'Enter'): Promise<void> {
  await control.press('Shift');
  await control.press(key);
}

/** Holds the key down until it has repeated a few times. */
export async function hold({ keyboard }: Page, key: string): Promise<void> {
  for (let repeat = 0; repeat < 5; repeat++) await keyboard.down(key);
  await keyboard.up(key);
}
