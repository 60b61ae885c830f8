import { cleanup, configure, fireEvent } from '@testing-library/react';
import { afterEach } from 'vitest';

// On a busy machine the default of one second runs out.
configure({ asyncUtilTimeout: 8000 });
afterEach(cleanup);
// The app ignores a second press of the same key right after the first. Without another key in between, that could be
// the next test's first press.
afterEach(() => void fireEvent.keyDown(document.body, { key: 'Shift' }));
