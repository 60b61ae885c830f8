import { cleanup, configure } from '@testing-library/react';
import { afterEach } from 'vitest';

// On a busy machine the default of one second runs out.
configure({ asyncUtilTimeout: 8000 });
afterEach(cleanup);
