// Runs `scripts/<name>.ts` on a machine that may have nothing but an older Node: installs the packages when they
// are missing or out of date, then hands over to the Node that they bring. So: plain JavaScript, no packages.
import { spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { delimiter, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';

const INSTALLER_NODE = 20;
const PROJECT_NODE = 24;
const INSTALLED_MARK = 'node_modules/.installed-lock';
const OWN_NODE = 'node_modules/.bin/node';

const nodeMajor = Number.parseInt(process.versions.node, 10);

function stop(message) {
  console.error(message);
  process.exit(1);
}

function requireNode(major) {
  if (nodeMajor < major) stop(`Brimora needs Node ${major} or newer on this machine; this is Node ${process.version}.`);
}

async function installPackages() {
  const lock = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex');
  if (existsSync(INSTALLED_MARK) && readFileSync(INSTALLED_MARK, 'utf8') === lock) return;

  console.log('Installing the packages (a minute or two, only this once) …');
  const started = Date.now();
  const progress = setInterval(() => console.log(`  … ${Math.round((Date.now() - started) / 1000)} s`), 10_000);
  const npm = spawn('npm ci --include=dev', { stdio: 'inherit', shell: true });
  const status = await new Promise((done) => npm.on('close', done));
  clearInterval(progress);
  if (status !== 0) stop('The packages could not be installed. Check the network, then try again.');
  writeFileSync(INSTALLED_MARK, lock);
}

process.chdir(fileURLToPath(new URL('..', import.meta.url)));
// Only for Linux do the packages bring a Node of their own.
requireNode(process.platform === 'linux' ? INSTALLER_NODE : PROJECT_NODE);
await installPackages();
if (!existsSync(OWN_NODE)) requireNode(PROJECT_NODE);

const [name, ...rest] = process.argv.slice(2);
const node = existsSync(OWN_NODE) ? resolve(OWN_NODE) : process.execPath;
const env = {
  ...process.env,
  PATH: resolve('node_modules/.bin') + delimiter + process.env.PATH,
  EXPO_NO_TELEMETRY: '1',
  // The browser tests strip types with an experimental part of Node, which each worker would warn of.
  NODE_OPTIONS: `${process.env.NODE_OPTIONS ?? ''} --disable-warning=ExperimentalWarning`,
};
// The other commands' pages talk to the portal that serves them. The environment may name another one for phones.
if (name !== 'device') delete env.EXPO_PUBLIC_PORTAL_URL;
const script = spawn(node, [`scripts/${name}.ts`, ...rest], { stdio: 'inherit', env });
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => script.kill(signal));
script.on('close', (status) => process.exit(status ?? 1));
