import { existsSync } from 'node:fs';
import type { CommandResult } from './run.ts';
import { canInstallPackages, findOnPath, installPackages } from './systemPackages.ts';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome'];
/** A Mac's programs aren't on the `PATH`. */
const ON_A_MAC = '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome';
const HOW_TO_GET_IT =
  'Chromium is missing. Install it (on Debian: sudo apt-get install chromium), or set CHROMIUM to the path of a ' +
  'Chromium or Chrome.';

export function findChromium(): string | undefined {
  return process.env.CHROMIUM ?? NAMES.map(findOnPath).find(Boolean) ?? (existsSync(ON_A_MAC) ? ON_A_MAC : undefined);
}

/** Installs it through the system's packages where that needs no password; elsewhere says how. */
export async function ensureChromium(): Promise<CommandResult> {
  if (findChromium()) return { ok: true, output: '' };
  if (!canInstallPackages()) return { ok: false, output: HOW_TO_GET_IT };

  console.log('Installing Chromium …');
  const { ok, output } = await installPackages('chromium');
  return { ok, output: `${output}\n${HOW_TO_GET_IT}` };
}
