import type { Page } from '@playwright/test';

/** Holds requests back until the returned function is called. A fixed delay would run out on a busy machine. */
export async function holdRequests(page: Page, method: string, url: string | RegExp): Promise<() => void> {
  const { promise: released, resolve: release } = Promise.withResolvers<void>();
  await page.route(url, async (route) => {
    if (route.request().method() === method) await released;
    await route.continue();
  });
  return release;
}
