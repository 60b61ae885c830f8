import { format } from 'node:util';
import { afterEach, expect } from '@jest/globals';

// The first comes from this set-up. The second is raised by every update that the network causes between two waits.
const NOT_THE_APPS = /'DevMenu' could not be found|not wrapped in act\(/;

const errors: string[] = [];

console.error = (...args: unknown[]) => {
  const message = format(...args);
  if (!NOT_THE_APPS.test(message)) errors.push(message);
};

afterEach(() => expect(errors.splice(0)).toEqual([]));
