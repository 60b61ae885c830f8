// A signed-in visit with an empty cache on a mobile line: from the address to the composer, beside an empty screen that
// is made of the same libraries.
import { gzipSync } from 'node:zlib';
import { test, type Browser } from '@playwright/test';
import { storeSession } from '../e2e/support/storeSession.ts';
import { startPortal, type RunningPortal } from '../portal/startPortal.ts';
import { exportWeb } from '../scripts/support/exportWeb.ts';
import { requireSuccess } from '../scripts/support/run.ts';
import { EMPTY_APP_DIR, WEB_DIR } from '../scripts/support/webDirs.ts';
import { summarize } from './support/measure.ts';
import { heading, reportComparison, reportLine } from './support/report.ts';

const BYTES_PER_SECOND = 9_000_000 / 8;
const LINE = { offline: false, latency: 150, downloadThroughput: BYTES_PER_SECOND, uploadThroughput: BYTES_PER_SECOND };
const ROUNDS = 5;
const MAX_SCRIPTS = 6;
const MAX_KILOBYTES = 820;

type Visit = { ms: number; arrivedMs: number; kilobytes: number; scripts: number };

/** Runs in the page. Returns the page's own time of the first frame that shows the element. */
function timeOfFirstFrameWith(selector: string): Promise<number> {
  return new Promise((resolve) => {
    const look = () => {
      if (document.querySelector(selector)) setTimeout(() => resolve(performance.now()));
      else requestAnimationFrame(look);
    };
    requestAnimationFrame(look);
  });
}

/** Runs in the page. Returns the time at which the last of its scripts had arrived. */
function timeOfLastScript(): number {
  const loads = [...document.scripts].flatMap(({ src }) => performance.getEntriesByName(src));
  return Math.max(...loads.map(({ startTime, duration }) => startTime + duration));
}

async function visit(browser: Browser, portal: RunningPortal, selector: string): Promise<Visit> {
  const context = await browser.newContext();
  const page = await context.newPage();
  await storeSession(page, portal.url, portal.control.issueTokens());
  const devTools = await context.newCDPSession(page);
  await devTools.send('Network.enable');
  await devTools.send('Network.emulateNetworkConditions', LINE);
  const scripts: string[] = [];
  page.on('request', (request) => request.resourceType() === 'script' && scripts.push(request.url()));

  await page.goto(portal.url, { waitUntil: 'commit' });
  const ms = await page.evaluate(timeOfFirstFrameWith, selector);
  const arrivedMs = await page.evaluate(timeOfLastScript);
  await context.close();

  const bodies = await Promise.all(scripts.map(async (url) => (await fetch(url)).bytes()));
  const bytes = bodies.reduce((sum, body) => sum + gzipSync(body).length, 0);
  return { ms, arrivedMs, scripts: scripts.length, kilobytes: Math.round(bytes / 1000) };
}

const describeLoad = ({ kilobytes, scripts }: Visit) => `${kilobytes} kB in ${scripts}`;

test('the first load', async ({ browser }) => {
  requireSuccess(await exportWeb('empty', console.log));
  const app = await startPortal({ webDir: WEB_DIR, seed: 'demo' });
  const emptyApp = await startPortal({ webDir: EMPTY_APP_DIR, seed: 'demo' });
  const visitBoth = async () =>
    [await visit(browser, app, 'textarea'), await visit(browser, emptyApp, 'button')] as const;

  // The first round warms the browser up, so only its sizes count.
  const [ours, empty] = await visitBoth();
  const rounds: (readonly [Visit, Visit])[] = [];
  while (rounds.length < ROUNDS) rounds.push(await visitBoth());
  const compareBy = (time: (visit: Visit) => number) => summarize(rounds.map(([our, peer]) => [time(our), time(peer)]));
  await Promise.all([app.close(), emptyApp.close()]);

  heading('First load, signed in, at 150 ms and 9 Mbit/s (the peer is an empty screen of the same libraries)');
  reportLine('scripts, gzipped', `ours ${describeLoad(ours)}, peer ${describeLoad(empty)}`, {
    text: `at most ${MAX_KILOBYTES} kB in ${MAX_SCRIPTS}`,
    met: ours.kilobytes <= MAX_KILOBYTES && ours.scripts <= MAX_SCRIPTS,
  });
  const whole = compareBy(({ ms }) => ms);
  const transfer = compareBy(({ arrivedMs }) => arrivedMs);
  reportComparison('from the address to the composer', whole, 1.3);
  reportComparison('of that, until the scripts have arrived', transfer);
});
