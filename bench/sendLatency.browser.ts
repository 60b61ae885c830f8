import { button, composer } from '../e2e/support/chat.ts';
import { expect, test } from '../e2e/support/fixtures.ts';
import { heading, reportLine } from './support/report.ts';

/** Long enough that the round trips can be counted from the time, also on a busy machine. */
const ROUND_TRIP_MS = 1000;
const QUIET_MS = 1000;
const MAX_ROUND_TRIPS = 3;

test.use({ portalOptions: { seed: 'empty' } });

test('from the tap on Send to the chat request', async ({ page, app, portal }) => {
  await app.openSignedIn('/chat');
  await composer(page).fill('Hello');
  // The start-up's reads must not count. Chromium may never report them as finished, so `networkidle` could hang.
  do {
    portal.control.clearRequests();
    await page.waitForTimeout(QUIET_MS);
  } while (portal.control.requests().length > 0);
  portal.control.addFault({ path: '/api/*', delayMs: ROUND_TRIP_MS });
  const starts: { path: string; at: number }[] = [];
  page.on('request', (request) => starts.push({ path: new URL(request.url()).pathname, at: Date.now() }));

  await button(page, 'Send message').click();
  const chatRequest = () => starts.find(({ path }) => path === '/api/chat');
  await expect.poll(chatRequest).toBeDefined();

  const roundTrips = Math.floor((chatRequest()!.at - starts[0]!.at) / ROUND_TRIP_MS + 0.1);
  heading('From the tap on Send to the chat request, in a new chat');
  reportLine('round trips', String(roundTrips), {
    text: `at most ${MAX_ROUND_TRIPS}`,
    met: roundTrips <= MAX_ROUND_TRIPS,
  });
});
