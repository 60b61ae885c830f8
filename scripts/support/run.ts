import { spawn } from 'node:child_process';

export interface CommandResult {
  ok: boolean;
  output: string;
}

type Environment = Record<string, string | undefined>;

/** Runs a command line and keeps what it prints, so that only a failure needs to be shown. */
export function runQuietly(command: string, env: Environment = {}): Promise<CommandResult> {
  const child = spawn(command, { shell: true, env: { ...process.env, ...env }, stdio: ['ignore', 'pipe', 'pipe'] });
  const pieces: Buffer[] = [];
  for (const stream of [child.stdout, child.stderr]) stream.on('data', (piece: Buffer) => pieces.push(piece));
  return new Promise((resolve) => {
    child.on('close', (status) => resolve({ ok: status === 0, output: Buffer.concat(pieces).toString().trim() }));
  });
}

/** The packages' commands as scripts: without a shell, Windows can't start those on the `PATH`. */
export const EXPO = 'node_modules/expo/bin/cli';
export const JEST = 'node_modules/jest/bin/jest.js';
export const PLAYWRIGHT = 'node_modules/@playwright/test/cli.js';

/** Runs a script in the person's terminal and tells whether it succeeded. */
export function runVisibly(script: string, args: string[] = [], env: Environment = {}): Promise<boolean> {
  const child = spawn(process.execPath, [script, ...args], { env: { ...process.env, ...env }, stdio: 'inherit' });
  return new Promise((resolve, reject) => {
    child.on('error', reject);
    child.on('close', (status) => resolve(status === 0));
  });
}

export const secondsSince = (started: number) => `${Math.round((Date.now() - started) / 1000)} s`;

/** Ends the script with the step's output when it failed. */
export function requireSuccess({ ok, output }: CommandResult): void {
  if (ok) return;
  console.error(output);
  process.exit(1);
}
