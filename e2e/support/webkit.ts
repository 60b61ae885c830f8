import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import { listenLocally } from '../../portal/http/listenLocally.ts';
import { WEBKIT } from '../../scripts/support/webkit.ts';
import { screenSizes } from './browserSettings.ts';
import { expect, test as base } from './fixtures.ts';

export const ENTER = '\uE007';

const WAIT_MS = 20_000;
const ANSWER_MS = 30_000;
/** The key under which WebDriver answers with an element. */
const ELEMENT = 'element-6066-11e4-a52e-4f735466cecf';

/** All that a test can do in WebKit: no scripts in the page, since what they do counts as pressed by the user. */
interface WebKit {
  press(name: string): Promise<void>;
  type(selector: string, text: string): Promise<void>;
  expectShown(textOrName: string): Promise<void>;
  expectPlaying(element: 'audio' | 'video'): Promise<void>;
  screenshot(): Promise<Buffer>;
}

/** Opens the address over WebDriver, since Playwright can't drive the WebKit that Linux has. */
async function openWindow(driver: string, address: string): Promise<WebKit> {
  async function ask<Answer>(path: string, body?: object): Promise<Answer> {
    const post = body && { method: 'POST', body: JSON.stringify(body) };
    const response = await fetch(driver + path, { ...post, signal: AbortSignal.timeout(ANSWER_MS) });
    const { value } = (await response.json()) as { value: Answer & { error: string; message: string } };
    if (!response.ok) throw new Error(`${value.error} ${value.message}`);
    return value;
  }

  await expect(() => ask('/status')).toPass({ timeout: WAIT_MS, intervals: [50] });
  const { sessionId } = await ask<{ sessionId: string }>('/session', { capabilities: {} });
  const page = `/session/${sessionId}`;
  await ask(`${page}/timeouts`, { implicit: WAIT_MS });
  await ask(`${page}/window/rect`, screenSizes.phone.viewport);
  await ask(`${page}/url`, { url: address });

  async function find(using: 'css selector' | 'xpath', value: string): Promise<string> {
    const found = await ask<Record<string, string>>(`${page}/element`, { using, value });
    return `${page}/element/${found[ELEMENT]}`;
  }

  return {
    async press(name) {
      const path = `//*[@role="button"][@aria-label="${name}" or normalize-space()="${name}"]`;
      let place: unknown;
      // A button that still moves would be missed. One that is covered refuses the click.
      await expect(async () => {
        const button = await find('xpath', path);
        const lastPlace = place;
        place = await ask(`${button}/rect`);
        expect(place).toEqual(lastPlace);
        await ask(`${button}/click`, {});
      }, `press "${name}"`).toPass({ timeout: WAIT_MS, intervals: [100] });
    },
    async type(selector, text) {
      await ask(`${await find('css selector', selector)}/value`, { text });
    },
    async expectShown(textOrName) {
      await find('xpath', `//*[contains(text(), "${textOrName}") or @aria-label="${textOrName}"]`);
    },
    async expectPlaying(element) {
      const media = await find('css selector', element);
      await expect
        .poll(() => ask(`${media}/property/currentTime`), { message: `seconds of ${element} played`, timeout: WAIT_MS })
        .toBeGreaterThan(0);
    },
    async screenshot() {
      return Buffer.from(await ask<string>(`${page}/screenshot`), 'base64');
    },
  };
}

async function findFreePort(): Promise<number> {
  const listener = await listenLocally(createServer(), 0);
  await listener.close();
  return listener.port;
}

export const test = base.extend<{ webkit: WebKit }>({
  // WebDriver doesn't tell of them.
  failOnPageErrors: undefined,

  /** The app in a window of WebKit, as somebody who isn't signed in. */
  async webkit({ portal }, provide, testInfo) {
    // Both end with Playwright's worker, also when that is interrupted. The window goes with its screen.
    const screen = spawn(WEBKIT.screen, ['-displayfd', '1'], { stdio: ['ignore', 'pipe', 'ignore'] });
    process.once('exit', () => screen.kill());
    const [display] = (await once(screen.stdout, 'data')) as [Buffer];

    const port = await findFreePort();
    const env = {
      ...process.env,
      DISPLAY: `:${display.toString().trim()}`,
      GDK_BACKEND: 'x11',
      // Without a graphics card, compositing costs as much time as all the rest.
      WEBKIT_DISABLE_COMPOSITING_MODE: '1',
    };
    const driver = spawn(WEBKIT.driver, [`--port=${port}`], { env, stdio: 'ignore' });
    process.once('exit', () => driver.kill());

    const webkit = await openWindow(`http://127.0.0.1:${port}`, portal.url);
    await provide(webkit);
    if (testInfo.status !== testInfo.expectedStatus) {
      const path = testInfo.outputPath('webkit.png');
      writeFileSync(path, await webkit.screenshot());
      await testInfo.attach('screenshot', { path, contentType: 'image/png' });
    }
  },
});
