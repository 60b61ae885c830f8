import { createHash } from 'node:crypto';
import { existsSync, globSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { addContentPolicy } from './addContentPolicy.ts';
import { type CommandResult, runQuietly, secondsSince } from './run.ts';
import { EMPTY_APP_DIR, WEB_DIR } from './webDirs.ts';

const TARGETS = {
  web: { label: 'the web app', routes: 'src/routes', dir: WEB_DIR, sources: [] },
  empty: { label: 'the empty app', routes: 'bench/empty-app', dir: EMPTY_APP_DIR, sources: ['bench/empty-app/**'] },
};
const COMMON_SOURCES = ['{src,assets,public}/**', 'app.config.ts', 'metro.config.js', 'package-lock.json', '.env*'];
const PROGRESS_MS = 10_000;

function fingerprint(sources: string[]): string {
  const hash = createHash('sha256');
  const files = globSync(sources).filter((file) => !/\.test\.tsx?$/.test(file) && statSync(file).isFile());
  for (const file of files.sort()) hash.update(file).update(readFileSync(file));
  hash.update(JSON.stringify(Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'))));
  return hash.digest('hex');
}

/** Exports for the browser, unless the last export was made from the same sources and settings. */
export async function exportWeb(target: keyof typeof TARGETS, say: (line: string) => void): Promise<CommandResult> {
  const { label, routes, dir, sources } = TARGETS[target];
  const mark = join(dir, '.sources');
  const current = fingerprint([...COMMON_SOURCES, ...sources]);
  if (existsSync(mark) && readFileSync(mark, 'utf8') === current) return { ok: true, output: '' };

  say(`Building ${label} …`);
  const started = Date.now();
  const progress = setInterval(() => say(`  … ${secondsSince(started)}`), PROGRESS_MS);
  const result = await runQuietly(`expo export -p web --output-dir "${dir}"`, {
    BRIMORA_ROUTES: routes,
    EXPO_OFFLINE: '1',
  });
  clearInterval(progress);
  if (result.ok) {
    addContentPolicy(join(dir, 'index.html'));
    writeFileSync(mark, current);
  }
  return result;
}
