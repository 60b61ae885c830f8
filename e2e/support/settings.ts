import { expect, type Page } from '@playwright/test';

/** The rows of the settings tab, in either language. */
export const settingsRows = (page: Page) => page.getByTestId('settings-section').getByRole('button');

export const untilLoaded = (page: Page) => expect(page.getByRole('progressbar')).toHaveCount(0);
