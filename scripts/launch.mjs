// Runs `scripts/<name>.ts` on a machine that may have nothing but an older Node: installs the packages when they
// are missing or out of date, then hands over to the Node that they bring. So: plain JavaScript, no packages.
import { spawn, spawnSync } from 'node:child_process';
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { delimiter, dirname, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';

const INSTALLER_NODE = 20;
const PROJECT_NODE = 24;
const OWN_NODE = `node_modules/node-linux-${process.arch}/bin/node`;
/** What npm has installed. It writes this last. */
const RECORD = 'node_modules/.package-lock.json';

const nodeMajor = Number.parseInt(process.versions.node, 10);

function stop(message) {
  console.error(message);
  process.exit(1);
}

function requireNode(major) {
  if (nodeMajor < major) stop(`Brimora needs Node ${major} or newer on this machine; this is Node ${process.version}.`);
}

const readPackages = (path) => (existsSync(path) ? JSON.parse(readFileSync(path, 'utf8')).packages : {});

/** Compares with what npm has noted, so an `npm ci` by hand counts too. npm leaves out packages for other systems. */
function areInstalled() {
  const { '': _project, ...wanted } = readPackages('package-lock.json');
  const installed = readPackages(RECORD);
  return Object.entries(wanted).every(([path, { version, optional }]) =>
    installed[path] ? installed[path].version === version : optional,
  );
}

async function installPackages(task) {
  console.log('Installing the packages (a minute or two the first time) …');
  const started = Date.now();
  const progress = setInterval(() => console.log(`  … ${Math.round((Date.now() - started) / 1000)} s`), 10_000);
  // An interrupted install leaves packages half written. Without the record, the next start begins anew.
  rmSync(RECORD, { force: true });
  const command = `${process.platform === 'win32' ? '' : 'exec '}npm ${task} --include=dev`;
  const npm = spawn(command, { stdio: 'inherit', shell: true });
  // At Ctrl+C npm goes on unseen, and in the end removes what the next start has installed meanwhile.
  process.once('SIGINT', () => npm.kill('SIGKILL') && process.exit(130));
  const status = await new Promise((done) => npm.on('close', done));
  clearInterval(progress);
  if (status !== 0) stop('The packages could not be installed. Check the network, then try again.');
}

process.chdir(fileURLToPath(new URL('..', import.meta.url)));
// Only for Linux do the packages bring a Node of their own.
requireNode(process.platform === 'linux' ? INSTALLER_NODE : PROJECT_NODE);
// After a pull, `npm install` changes only what differs, in seconds. `npm ci` begins anew.
if (!areInstalled() && existsSync(RECORD)) await installPackages('install --no-save');
if (!areInstalled()) await installPackages('ci');
// Alpine's C library can't run it.
const hasOwnNode = spawnSync(OWN_NODE, ['-v']).status === 0;
if (!hasOwnNode) requireNode(PROJECT_NODE);

const [name, ...rest] = process.argv.slice(2);
const node = hasOwnNode ? resolve(OWN_NODE) : process.execPath;
const env = {
  ...process.env,
  PATH: [resolve('node_modules/.bin'), dirname(node), process.env.PATH].join(delimiter),
  EXPO_NO_TELEMETRY: '1',
  // The browser tests strip types with an experimental part of Node, which each worker would warn of.
  NODE_OPTIONS: `${process.env.NODE_OPTIONS ?? ''} --disable-warning=ExperimentalWarning`,
};
// The other commands' pages talk to the portal that serves them. The environment may name another one for phones.
if (name !== 'device' && name !== 'export') delete env.EXPO_PUBLIC_PORTAL_URL;
// Each tool sets its own. A shell's "production" would fail the tests.
delete env.NODE_ENV;
const script = spawn(node, [`scripts/${name}.ts`, ...rest], { stdio: 'inherit', env });
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => script.kill(signal));
script.on('close', (status) => process.exit(status ?? 1));
