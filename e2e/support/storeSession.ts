import { readFileSync } from 'node:fs';
import { stripTypeScriptTypes } from 'node:module';
import type { Page } from '@playwright/test';
import type { SecureStore } from '../../src/platform/secureStore/secureStore.ts';

interface TokenAnswer {
  access_token: string;
  refresh_token: string;
  id_token: string;
}

/** Leaves a session in the browser as an earlier visit would have, through the app's own secure store. */
export async function storeSession(page: Page, portalUrl: string, tokens: TokenAnswer): Promise<void> {
  const source = stripTypeScriptTypes(readFileSync('src/platform/secureStore/secureStore.web.ts', 'utf8'));
  const record = JSON.stringify({
    accessToken: tokens.access_token,
    refreshToken: tokens.refresh_token,
    idToken: tokens.id_token,
    tokenType: 'Bearer',
  });

  const blankPage = `${portalUrl}/blank`;
  await page.route(blankPage, (route) => route.fulfill({ contentType: 'text/html', body: '' }), { times: 1 });
  await page.goto(blankPage);
  await page.evaluate(
    async ({ source, record }) => {
      const address = URL.createObjectURL(new Blob([source], { type: 'text/javascript' }));
      const { secureStore } = (await import(address)) as { secureStore: SecureStore };
      await secureStore.set('brimora.mobile.tokens', record);
    },
    { source, record },
  );
}
