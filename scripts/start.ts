import { exportWeb } from './support/exportWeb.ts';
import { startLocalPortal } from './support/localPortal.ts';
import { requireSuccess } from './support/run.ts';
import { WEB_DIR } from './support/webDirs.ts';

requireSuccess(await exportWeb('web', console.log));
const portal = await startLocalPortal(WEB_DIR);

console.log(`
  Brimora is running at ${portal.url}

  Sign in as ada@example.org with the password correct-horse-battery.
  Faults to try out: ${portal.url}/test/faults · Ctrl+C stops it.
`);
