import { expect, test } from 'vitest';
import { formatApiErrorMessage } from './formatApiErrorMessage';

test.each<unknown[]>([
  [{ error: 'Bad', details: 'title missing' }, 'Bad: title missing'],
  [{ error: 'Bad', details: 0 }, 'Bad: 0'],
  [{ error: 'Bad', details: { a: 1 }, unsupportedFields: ['a', 'b'] }, 'Bad (a, b)'],
  [{ error: 'Bad', details: 'x', code: 'BRANCH_CONTEXT_REQUIRED' }, 'Bad'],
  [{ error: null, details: null, unsupportedFields: [] }, 'null'],
  ['event: x\n\n  error:  no room \nerror: later', 'no room'],
  [`  ${'x'.repeat(300)}`, 'x'.repeat(240)],
  ...[{ message: 'unused' }, ['error'], 7, ' \n', undefined].map((payload) => [
    payload,
    'Request failed with status 400',
  ]),
])('%j reads as %s', (payload, message) => {
  expect(formatApiErrorMessage(payload, 400)).toBe(message);
});
