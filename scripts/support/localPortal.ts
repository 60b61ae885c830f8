import { type RunningPortal, startPortal } from '../../portal/startPortal.ts';

const DATA_DIR = '.portal-data';
const DEFAULT_PORT = 4300;

/** The portal that a person works against: seeded once, its data kept between starts. */
export async function startLocalPortal(webDir?: string): Promise<RunningPortal> {
  const port = Number(process.env.PORT) || DEFAULT_PORT;
  const portal = await startPortal({ port, webDir, dataDir: DATA_DIR, seed: 'demo', https: true, log: console.log });
  for (const signal of ['SIGINT', 'SIGTERM']) {
    process.once(signal, () => void portal.close().then(() => process.exit(0)));
  }
  return portal;
}
