import { expect, test } from 'vitest';
import { failureText } from './failureText';

test.each([
  [new TypeError('Failed to fetch'), "The server can't be reached. Check your connection and try again."],
  [Object.assign(new Error('Socket limit reached'), { status: 503 }), 'Socket limit reached'],
  [new Error(' '), 'Could not save'],
])('%s reads "%s"', (error, expected) => {
  expect(failureText(error, 'Could not save')).toBe(expected);
});
