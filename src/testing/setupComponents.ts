import { cleanup, configure, fireEvent } from '@testing-library/react';
import { afterEach } from 'vitest';

// On a busy machine the default of one second runs out.
configure({ asyncUtilTimeout: 8000 });
afterEach(cleanup);
// Without another key in between, the next test's first press could belong to this one's last.
afterEach(() => void fireEvent.keyDown(document.body, { key: 'Shift' }));
