import { test as base, expect, type Page } from '@playwright/test';
import { DEMO } from '../../portal/seed/accounts.ts';
import { type PortalOptions, type RunningPortal, startPortal } from '../../portal/startPortal.ts';
import { WEB_DIR } from '../../scripts/support/webDirs.ts';
import { lookUpText } from '../../src/i18n/lookUpText.ts';
import type { TextValues } from '../../src/i18n/textTypes.ts';
import type { Translate } from '../../src/i18n/translate.ts';
import { storeSession } from './storeSession.ts';

export interface App {
  /** Goes to the address as somebody who isn't signed in. */
  open(path?: string): Promise<void>;
  /** Goes to the address as somebody who signed in on an earlier visit. */
  openSignedIn(path?: string, email?: string): Promise<void>;
  /** What switching to another app and back looks like to a page. */
  leave(): Promise<void>;
  comeBack(): Promise<void>;
}

interface Fixtures {
  /** Set with `test.use`; by default the demo data, answers at a fast pace and no HTTPS port. */
  portalOptions: PortalOptions;
  /** This test's own portal. `portal.control` switches faults on and reads what was stored. */
  portal: RunningPortal;
  app: App;
  language: 'en' | 'de';
  /** The app's text for a key, in the browser's language. */
  t: Translate;
  failOnPageErrors: void;
}

function setVisibility(page: Page, state: DocumentVisibilityState): Promise<void> {
  return page.evaluate((value) => {
    Object.defineProperty(document, 'visibilityState', { value, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  }, state);
}

export const test = base.extend<Fixtures>({
  portalOptions: [{}, { option: true }],

  language: ({ locale }, provide) => provide(locale?.startsWith('de') ? 'de' : 'en'),

  t: ({ language }, provide) =>
    provide((key: string, values?: TextValues) => lookUpText(language, 'common', key, values)),

  async portal({ portalOptions }, provide) {
    const portal = await startPortal({ webDir: WEB_DIR, seed: 'demo', pace: 'fast', ...portalOptions });
    await provide(portal);
    await portal.close();
  },

  async app({ page, portal }, provide) {
    async function open(path = '/') {
      await page.goto(portal.url + path);
    }
    await provide({
      open,
      async openSignedIn(path, email = DEMO.email) {
        await storeSession(page, portal.url, portal.control.issueTokens(email));
        await open(path);
      },
      leave: () => setVisibility(page, 'hidden'),
      comeBack: () => setVisibility(page, 'visible'),
    });
  },

  failOnPageErrors: [
    async ({ page }, provide) => {
      const errors: string[] = [];
      page.on('pageerror', (error) => errors.push(error.stack ?? error.message));
      page.on('console', (message) => {
        // The browser itself logs every refused request as an error.
        const isOurs = message.type() === 'error' && !message.text().includes('Failed to load resource');
        if (isOurs) errors.push(message.text());
      });
      await provide();
      expect(errors, 'errors in the page').toEqual([]);
    },
    { auto: true },
  ],
});

export { expect };
