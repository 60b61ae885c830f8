// A first visit with an empty cache and a slow processor: from the address to the sign-in hub's buttons,
// beside an empty screen that is made of the same libraries.
import { gzipSync } from 'node:zlib';
import { expect, test, type Browser } from '@playwright/test';
import { startPortal } from '../portal/startPortal.ts';
import { exportWeb } from '../scripts/support/exportWeb.ts';
import { requireSuccess } from '../scripts/support/run.ts';
import { EMPTY_APP_DIR, WEB_DIR } from '../scripts/support/webDirs.ts';
import { summarize } from './support/measure.ts';
import { heading, reportComparison, reportLine } from './support/report.ts';

const PROCESSOR_SLOWDOWN = 4;
const ROUNDS = 7;
const LOG_IN_BUTTON = 'button[aria-label="Log in"]';

type Visit = { ms: number; gzippedBytes: number; files: number };

/** Runs in the page. Gives the page's own time of the first frame that shows the button. */
function timeOfFirstFrameWith(selector: string): Promise<number> {
  return new Promise((resolve) => {
    const look = () => {
      if (document.querySelector(selector)) setTimeout(() => resolve(performance.now()));
      else requestAnimationFrame(look);
    };
    requestAnimationFrame(look);
  });
}

async function visit(browser: Browser, address: string): Promise<Visit> {
  const context = await browser.newContext();
  const page = await context.newPage();
  const devTools = await context.newCDPSession(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: PROCESSOR_SLOWDOWN });
  const loaded: string[] = [];
  page.on('request', (request) => loaded.push(request.url()));

  await page.goto(address, { waitUntil: 'commit' });
  const ms = await page.evaluate(timeOfFirstFrameWith, LOG_IN_BUTTON);
  await expect(page.locator(LOG_IN_BUTTON)).toBeEnabled();
  await context.close();

  const bodies = await Promise.all(loaded.map(async (url) => (await fetch(url)).bytes()));
  return { ms, files: bodies.length, gzippedBytes: bodies.reduce((sum, body) => sum + gzipSync(body).length, 0) };
}

const describeLoad = ({ gzippedBytes, files }: Visit) => `${Math.round(gzippedBytes / 1000)} kB in ${files} files`;

test('the first load', async ({ browser }) => {
  requireSuccess(await exportWeb('empty', console.log));
  const app = await startPortal({ webDir: WEB_DIR });
  const emptyApp = await startPortal({ webDir: EMPTY_APP_DIR });
  const visitBoth = async () => [await visit(browser, app.url), await visit(browser, emptyApp.url)] as const;

  // The first round warms the browser up, so only its sizes count.
  const [ours, empty] = await visitBoth();
  const times: [number, number][] = [];
  for (let round = 0; round < ROUNDS; round++) {
    const [ourVisit, emptyVisit] = await visitBoth();
    times.push([ourVisit.ms, emptyVisit.ms]);
  }
  await Promise.all([app.close(), emptyApp.close()]);

  heading('First load (the peer is an empty screen of the same libraries)');
  reportLine('loaded for the sign-in screen, gzipped', `ours ${describeLoad(ours)}, peer ${describeLoad(empty)}`);
  reportComparison(`address to usable screen, processor ${PROCESSOR_SLOWDOWN} times slower`, summarize(times));
});
