// A signed-in visit with an empty cache on a mobile line: from the address to the composer, and to the messages of the
// last chat, beside an empty screen that is made of the same libraries.
import { gzipSync } from 'node:zlib';
import { test, type Browser } from '@playwright/test';
import { storeSession } from '../e2e/support/storeSession.ts';
import { startPortal, type RunningPortal } from '../portal/startPortal.ts';
import { exportWeb } from '../scripts/support/exportWeb.ts';
import { requireSuccess } from '../scripts/support/run.ts';
import { EMPTY_APP_DIR, WEB_DIR } from '../scripts/support/webDirs.ts';
import { deviceKeys } from '../src/platform/keyValueStore/deviceKeys.ts';
import { summarize } from './support/measure.ts';
import { heading, reportComparison, reportLine } from './support/report.ts';

const BYTES_PER_SECOND = 9_000_000 / 8;
const LINE = { offline: false, latency: 150, downloadThroughput: BYTES_PER_SECOND, uploadThroughput: BYTES_PER_SECOND };
const ROUNDS = 5;
const MAX_KILOBYTES = 610;

type Visit = { ms: number; arrivedMs: number; messagesMs: number; kilobytes: number };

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

/** Runs in the page. Returns the scripts that it names itself, and when the last of them had arrived. */
function readFirstScripts() {
  const urls = Array.from(document.querySelectorAll<HTMLScriptElement>('script[src][defer]'), ({ src }) => src);
  const loads = urls.flatMap((url) => performance.getEntriesByName(url));
  return { urls, arrivedMs: Math.max(...loads.map(({ startTime, duration }) => startTime + duration)) };
}

async function visit(browser: Browser, portal: RunningPortal, selector: string, later = selector): Promise<Visit> {
  const context = await browser.newContext();
  const page = await context.newPage();
  await storeSession(page, portal.url, portal.control.issueTokens());
  const lastChat = portal.control.listConversations()[0]?.id ?? '';
  await page.evaluate(([key, id]) => localStorage.setItem(key, id), [deviceKeys.lastConversationId, lastChat] as const);
  const devTools = await context.newCDPSession(page);
  await devTools.send('Network.enable');
  await devTools.send('Network.emulateNetworkConditions', LINE);

  await page.goto(portal.url, { waitUntil: 'commit' });
  const ms = await page.evaluate(timeOfFirstFrameWith, selector);
  const { urls, arrivedMs } = await page.evaluate(readFirstScripts);
  const messagesMs = await page.evaluate(timeOfFirstFrameWith, later);
  await context.close();

  const bodies = await Promise.all(urls.map(async (url) => (await fetch(url)).bytes()));
  const bytes = bodies.reduce((sum, body) => sum + gzipSync(body).length, 0);
  return { ms, arrivedMs, messagesMs, kilobytes: Math.round(bytes / 1000) };
}

test('the first load', async ({ browser }) => {
  requireSuccess(await exportWeb('empty', console.log));
  const app = await startPortal({ webDir: WEB_DIR, seed: 'demo' });
  const emptyApp = await startPortal({ webDir: EMPTY_APP_DIR, seed: 'demo' });
  const visitBoth = async () =>
    [await visit(browser, app, 'textarea', 'article'), await visit(browser, emptyApp, 'button')] as const;

  // The first round warms the browser up, so only its sizes count.
  const [ours, empty] = await visitBoth();
  const rounds: (readonly [Visit, Visit])[] = [];
  while (rounds.length < ROUNDS) rounds.push(await visitBoth());
  const compareBy = (time: (visit: Visit) => number) => summarize(rounds.map(([our, peer]) => [time(our), time(peer)]));
  await Promise.all([app.close(), emptyApp.close()]);

  heading('First load, signed in, at 150 ms and 9 Mbit/s (the peer is an empty screen of the same libraries)');
  reportLine('first script, gzipped', `ours ${ours.kilobytes} kB, peer ${empty.kilobytes} kB`, {
    text: `at most ${MAX_KILOBYTES} kB`,
    met: ours.kilobytes <= MAX_KILOBYTES,
  });
  const whole = compareBy(({ ms }) => ms);
  const transfer = compareBy(({ arrivedMs }) => arrivedMs);
  // The app's own code, which the peer lacks, adds about half of the peer's time.
  reportComparison('from the address to the composer', whole, 1.7);
  reportComparison('of that, until the script has arrived', transfer);
  const messages = summarize(rounds.map(([our, peer]) => [our.messagesMs, peer.ms]));
  reportComparison("from the address to the last chat's messages", messages);
});
