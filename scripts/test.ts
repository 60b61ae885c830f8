// Checks everything, the steps side by side. A step that passes prints one line; one that fails prints its output.
import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs';
import { ensureChromium } from './support/chromium.ts';
import { exportWeb } from './support/exportWeb.ts';
import { type CommandResult, runQuietly, secondsSince } from './support/run.ts';
import { ensureWebKit, hasWebKit } from './support/webkit.ts';

const REPORTS = '.cache/reports';
const UNIT_REPORT = `${REPORTS}/unit.json`;
const NATIVE_REPORT = `${REPORTS}/native.json`;
const BROWSER_REPORT = `${REPORTS}/browser.json`;

interface Count {
  passed: number;
  failed: number;
  /** How many of the passed tests needed a second try. */
  flaky?: number;
}

const total: Count = { passed: 0, failed: 0 };
const failures: string[] = [];
const silent = () => undefined;

/** A step counts as one check, unless `countTests` knows how many tests it ran. */
async function step(name: string, run: () => Promise<CommandResult>, countTests?: () => Count | undefined) {
  const started = Date.now();
  const { ok, output } = await run();
  const tests = countTests?.();
  total.passed += tests?.passed ?? Number(ok);
  total.failed += Math.max(tests?.failed ?? 0, Number(!ok));
  console.log(`${ok ? '✓' : '✗'} ${name} (${tests ? `${tests.passed} passed, ` : ''}${secondsSince(started)})`);
  if (!ok) failures.push(`\n── ${name} failed ──\n${output}`);
  else if (tests?.flaky) failures.push(`\n── ${name}: ${tests.flaky} passed only at the second try ──\n${output}`);
  return ok;
}

const readReport = <Report>(path: string) =>
  existsSync(path) ? (JSON.parse(readFileSync(path, 'utf8')) as Report) : undefined;

/** Vitest and Jest write the same report. */
function countTestsIn(path: string): Count | undefined {
  const report = readReport<{ numPassedTests: number; numFailedTests: number }>(path);
  return report && { passed: report.numPassedTests, failed: report.numFailedTests };
}

function countBrowserTests(): Count | undefined {
  const report = readReport<{ stats: { expected: number; unexpected: number; flaky: number } }>(BROWSER_REPORT);
  if (!report) return undefined;
  const { expected, unexpected, flaky } = report.stats;
  return { passed: expected + flaky, failed: unexpected, flaky };
}

async function findBrowsers() {
  const hasChromium = await step('Chromium', () => ensureChromium());
  await ensureWebKit();
  return hasChromium;
}

async function checkSources() {
  // Lint reads the route types that this step writes.
  await step('types', () => runQuietly('npm run --silent types'));
  await step('lint, format, unused code', () => runQuietly('npm run --silent lint'));
  const unit = `vitest run --silent=passed-only --reporter=dot --reporter=json --outputFile.json=${UNIT_REPORT}`;
  await step(
    'unit and component tests',
    () => runQuietly(unit),
    () => countTestsIn(UNIT_REPORT),
  );
}

async function bundleForPhones() {
  const env = { EXPO_PUBLIC_PORTAL_URL: 'https://portal.example', EXPO_OFFLINE: '1' };
  // Compiling to bytecode takes half a minute and rarely finds anything that bundling doesn't, so only CI does it, and
  // for one system.
  const options = process.env.CI ? '' : '--no-bytecode';
  await step('Android bundle', () => runQuietly(`npm run --silent build:android -- ${options}`, env));
  await step('iOS bundle', () => runQuietly('npm run --silent build:ios -- --no-bytecode', env));
}

function runNativeJourneys() {
  const command = `npm run --silent native -- --json --outputFile=${NATIVE_REPORT}`;
  return step(
    'native journeys on iOS and Android',
    () => runQuietly(command),
    () => countTestsIn(NATIVE_REPORT),
  );
}

function runBrowserTests() {
  const env = { PLAYWRIGHT_JSON_OUTPUT_FILE: BROWSER_REPORT };
  return step(
    `browser tests in Chromium${hasWebKit() ? ' and WebKit' : ''}`,
    () => runQuietly('playwright test --reporter=dot,json', env),
    countBrowserTests,
  );
}

rmSync(REPORTS, { recursive: true, force: true });
mkdirSync(REPORTS, { recursive: true });
console.log('Checking types, lint, unit tests, the bundles, the native tree and the app in a browser …');

const [hasChromium, hasWebApp] = await Promise.all([
  findBrowsers(),
  step('web bundle', () => exportWeb('web', silent)),
  checkSources(),
  bundleForPhones(),
]);
// Both watch answers stream in real time, so each gets the machine to itself.
await runNativeJourneys();
if (hasChromium && hasWebApp) await runBrowserTests();

for (const failure of failures) console.log(failure);
console.log(`\n${total.passed} passed, ${total.failed} failed`);
process.exitCode = total.failed === 0 ? 0 : 1;
