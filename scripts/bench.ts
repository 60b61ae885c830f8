// Runs `bench/*.bench.ts` in Node and `bench/*.browser.ts` in Chromium. `npm run bench -- parser` narrows it.
import { globSync } from 'node:fs';
import { basename, resolve } from 'node:path';
import { build } from 'rolldown';
import { ensureChromium } from './support/chromium.ts';
import { exportWeb } from './support/exportWeb.ts';
import { PLAYWRIGHT, requireSuccess, runVisibly } from './support/run.ts';

const filter = (process.argv[2] ?? '').toLowerCase();
const benchFiles = (pattern: string) =>
  globSync(pattern)
    .filter((file) => basename(file).toLowerCase().includes(filter))
    .sort();

for (const input of benchFiles('bench/*.bench.ts')) {
  // Bundled, as the app is: a test runner's module wrappers would be measured along with the code.
  const file = `.cache/bench/${basename(input, '.ts')}.mjs`;
  await build({ input, platform: 'node', resolve: { alias: { '@': resolve('src') } }, output: { file } });
  if (!(await runVisibly(file))) process.exitCode = 1;
}

const inBrowser = benchFiles('bench/*.browser.ts');
if (inBrowser.length > 0) {
  requireSuccess(await ensureChromium());
  requireSuccess(await exportWeb('web', console.log));
  const config = '--config=bench/support/browser.config.ts';
  if (!(await runVisibly(PLAYWRIGHT, ['test', config, ...inBrowser]))) process.exitCode = 1;
}
