import { existsSync } from 'node:fs';
import type { CommandResult } from './run.ts';
import { canInstallPackages, findOnPath, installPackages } from './systemPackages.ts';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome'];
/** Where Macs and Windows have it: they leave their programs off the `PATH`. */
const USUAL_PLACES = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  'C:/Program Files/Google/Chrome/Application/chrome.exe',
  'C:/Program Files (x86)/Microsoft/Edge/Application/msedge.exe',
];
const HOW_TO_GET_IT =
  'Chromium is missing. Install it (on Debian: sudo apt-get install chromium), or set CHROMIUM to the path of a ' +
  'Chromium or Chrome.';

export function findChromium(): string | undefined {
  return process.env.CHROMIUM ?? NAMES.map(findOnPath).find(Boolean) ?? USUAL_PLACES.find((path) => existsSync(path));
}

/** Installs it through the system's packages where that needs no password; elsewhere says how. */
export async function ensureChromium(): Promise<CommandResult> {
  if (findChromium()) return { ok: true, output: '' };
  if (!canInstallPackages()) return { ok: false, output: HOW_TO_GET_IT };

  console.log('Installing Chromium …');
  const { ok, output } = await installPackages('chromium');
  return { ok, output: `${output}\n${HOW_TO_GET_IT}` };
}
