import type { Page } from '@playwright/test';
import { expect, test } from '../e2e/support/fixtures.ts';
import { DEMO, SECOND_USER } from '../portal/seed/accounts.ts';
import { fastest } from './support/measure.ts';
import { formatMs, heading, MAX_GROWTH, reportLine } from './support/report.ts';

const OPENINGS = 11;
const ACCOUNTS = [
  { email: DEMO.email, chats: 12 },
  { email: SECOND_USER.email, chats: 5000 },
];

type Opening = { moving: number; open: number };

/** Milliseconds from the press to the first frame in which the drawer has moved, and to the one in which it is open. */
function timeOpening(page: Page): Promise<Opening> {
  return page.getByRole('button', { name: 'Open navigation menu' }).evaluate(async (toggle: HTMLElement) => {
    const sidebar = document.querySelector('[data-testid="sidebar"]');
    const left = () => sidebar?.getBoundingClientRect().left ?? NaN;
    const closedAt = left();
    const start = performance.now();
    const timeUntil = async (reached: () => boolean) => {
      while (!reached()) await new Promise(requestAnimationFrame);
      return performance.now() - start;
    };
    toggle.click();
    return { moving: await timeUntil(() => left() > closedAt + 1), open: await timeUntil(() => left() > -1) };
  });
}

test.use({ portalOptions: { seed: 'empty' } });

test('opening the drawer', async ({ page, app, portal }) => {
  const results: Opening[][] = [];
  for (const { email, chats } of ACCOUNTS) {
    const sketches = Array.from({ length: chats }, (_, index) => ({ title: `Topic ${index}`, minutesAgo: index }));
    portal.control.addConversations(sketches, email);
    portal.control.patchSettings({ preferredLanguage: 'en', darkMode: 'light' }, email);
    await app.openSignedIn('/chat', email);
    const list = page.getByTestId('sidebar-chats');
    await expect(list).toContainText(`Topic ${Math.min(chats, 24) - 1}`);

    const openings: Opening[] = [];
    while (openings.length < OPENINGS) {
      openings.push(await timeOpening(page));
      await page.touchscreen.tap(380, 400);
      await expect(page.getByTestId('sidebar')).not.toBeInViewport();
    }
    results.push(openings);
  }

  heading(`The drawer with 12 and with 5,000 chats, fastest of ${OPENINGS}`);
  for (const [mark, situation] of [
    ['moving', 'from the press until it moves'],
    ['open', 'from the press until it is open'],
  ] as const) {
    const [few = NaN, many = NaN] = results.map((openings) => fastest(openings.map((opening) => opening[mark])));
    reportLine(situation, `${formatMs(few)} and ${formatMs(many)}, ratio ${(many / few).toFixed(2)}`, {
      text: `at most ${MAX_GROWTH}`,
      met: many / few <= MAX_GROWTH,
    });
  }
});
