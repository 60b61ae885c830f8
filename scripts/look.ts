// Takes a screenshot of every screen at both sizes, in both appearances and languages, and in two tight windows.
// `npm run look -- chat` narrows it.
import { ensureChromium } from './support/chromium.ts';
import { exportWeb } from './support/exportWeb.ts';
import { requireSuccess, runVisibly } from './support/run.ts';

requireSuccess(await ensureChromium(console.log));
requireSuccess(await exportWeb('web', console.log));
requireSuccess(await exportWeb('kit', console.log));

const ok = await runVisibly('playwright', ['test', '--config=e2e/look/look.config.ts', ...process.argv.slice(2)]);
console.log('\nThe screenshots are in .cache/look/');
process.exitCode = ok ? 0 : 1;
