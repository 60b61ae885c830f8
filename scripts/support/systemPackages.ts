import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { type CommandResult, runQuietly } from './run.ts';

export function findOnPath(program: string): string | undefined {
  const folders: string[] = (process.env.PATH ?? '').split(delimiter);
  return folders.map((folder) => join(folder, program)).find((path) => existsSync(path));
}

/** Only where it needs no password. */
export const canInstallPackages = (): boolean => process.getuid?.() === 0 && findOnPath('apt-get') !== undefined;

/** Two at once would lock each other out. */
export function installPackages(names: string): Promise<CommandResult> {
  return runQuietly(`apt-get update -qq && apt-get install -y -qq ${names}`, { DEBIAN_FRONTEND: 'noninteractive' });
}
