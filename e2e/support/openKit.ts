import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { expect, type Page } from '@playwright/test';
import { KIT_DIR } from '../../scripts/support/webDirs.ts';

const ORIGIN = 'http://kit.localhost';

/** Opens the exported kit page straight from its folder: it needs no portal. */
export async function openKit(page: Page): Promise<void> {
  await page.route(`${ORIGIN}/**`, (route) => {
    const { pathname } = new URL(route.request().url());
    const path = join(KIT_DIR, pathname === '/' ? 'index.html' : decodeURIComponent(pathname));
    return existsSync(path) ? route.fulfill({ path }) : route.fulfill({ status: 404 });
  });
  await page.goto(ORIGIN);
  await expect(page.getByRole('heading', { name: 'The kit' })).toBeVisible();
}
