import { startLocalPortal } from './support/localPortal.ts';
import { EXPO, runVisibly } from './support/run.ts';

const portal = await startLocalPortal();
await runVisibly(EXPO, ['start', '--web', '--localhost', ...process.argv.slice(2)], {
  EXPO_PUBLIC_PORTAL_URL: portal.url,
});
await portal.close();
