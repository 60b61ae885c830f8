import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { type CommandResult, runQuietly } from './run.ts';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome'];
const HOW_TO_GET_IT =
  'Chromium is missing. Install it (on Debian: sudo apt-get install chromium), or set CHROMIUM to the path of a ' +
  'Chromium or Chrome.';

function findOnPath(name: string): string | undefined {
  const folders: string[] = (process.env.PATH ?? '').split(delimiter);
  return folders.map((folder) => join(folder, name)).find((path) => existsSync(path));
}

export function findChromium(): string | undefined {
  return process.env.CHROMIUM ?? NAMES.map(findOnPath).find(Boolean);
}

/** Installs it through the system's packages where that needs no password; elsewhere says how. */
export async function ensureChromium(say: (line: string) => void): Promise<CommandResult> {
  if (findChromium()) return { ok: true, output: '' };
  if (process.getuid?.() !== 0 || !findOnPath('apt-get')) return { ok: false, output: HOW_TO_GET_IT };

  say('Installing Chromium …');
  const { ok, output } = await runQuietly('apt-get update -qq && apt-get install -y -qq chromium', {
    DEBIAN_FRONTEND: 'noninteractive',
  });
  return { ok, output: `${output}\n${HOW_TO_GET_IT}` };
}
