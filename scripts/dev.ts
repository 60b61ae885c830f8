import { startLocalPortal } from './support/localPortal.ts';
import { runVisibly } from './support/run.ts';

const portal = await startLocalPortal();
await runVisibly('expo', ['start', '--web', '--localhost', ...process.argv.slice(2)], {
  EXPO_PUBLIC_PORTAL_URL: portal.url,
});
await portal.close();
