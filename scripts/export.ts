import { exportWeb } from './support/exportWeb.ts';
import { requireSuccess } from './support/run.ts';

requireSuccess(await exportWeb(process.argv[2] === 'kit' ? 'kit' : 'web', console.log));
