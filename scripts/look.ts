// Takes a picture of every screen, in a browser and as a phone lays it out, in different windows, appearances and
// languages. `npm run look -- chat` narrows it to the scenes with that name, `npm run look -- phones` to the phones.
import { ensureChromium } from './support/chromium.ts';
import { exportWeb } from './support/exportWeb.ts';
import { JEST, PLAYWRIGHT, requireSuccess, runVisibly } from './support/run.ts';

const PLACES = ['browser', 'phones'];

const args = process.argv.slice(2);
const [scenes, places] = [args.filter((arg) => !PLACES.includes(arg)), args.filter((arg) => PLACES.includes(arg))];
const looksAt = (place: string) => places.length === 0 || places.includes(place);

async function lookAtBrowser(): Promise<boolean> {
  requireSuccess(await ensureChromium());
  requireSuccess(await exportWeb('web', console.log));
  return runVisibly(PLAYWRIGHT, ['test', '--config=e2e/look/look.config.ts', '--pass-with-no-tests', ...scenes]);
}

const lookAtPhones = () => runVisibly(JEST, ['--config=device/look/jest.config.mjs', '--silent', ...scenes]);

const results = [!looksAt('browser') || (await lookAtBrowser()), !looksAt('phones') || (await lookAtPhones())];
console.log('\nThe pictures are in .cache/look/');
process.exitCode = results.every(Boolean) ? 0 : 1;
