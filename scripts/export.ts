import { exportWeb } from './support/exportWeb.ts';
import { requireSuccess } from './support/run.ts';

requireSuccess(await exportWeb('web', console.log));
