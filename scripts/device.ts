import { startLocalPortal } from './support/localPortal.ts';
import { EXPO, runVisibly } from './support/run.ts';

const portal = process.env.EXPO_PUBLIC_PORTAL_URL ? undefined : await startLocalPortal();
if (portal) {
  console.log(`
  EXPO_PUBLIC_PORTAL_URL is not set, so the app talks to the local portal at ${portal.url}.
  It serves this machine only: an iOS simulator reaches it as it is, an Android phone or emulator after
  "adb reverse tcp:${portal.port} tcp:${portal.port}".
`);
}
await runVisibly(EXPO, ['start', ...process.argv.slice(2)], portal && { EXPO_PUBLIC_PORTAL_URL: portal.url });
await portal?.close();
