import { expect, test } from 'vitest';
import { fromNetwork } from '@/core/portal/networkErrors';
import { failureText } from './failureText';

const UNREADABLE = "The server isn't answering properly right now. Try again in a moment.";
const TOO_LARGE = 'Too large for the server. Make it smaller and try again.';

test.each([
  [new TypeError("Cannot read properties of undefined (reading 'id')"), 'Could not save'],
  [Object.assign(new Error('Socket limit reached'), { status: 503 }), 'Socket limit reached'],
  [new Error('<html><head><title>503 Service Unavailable'), UNREADABLE],
  [new Error('Bad gateway <body>nginx'), UNREADABLE],
  [new Error('Request failed with status 503'), UNREADABLE],
  [new Error('Request failed with status 403'), 'Request failed with status 403'],
  [Object.assign(new Error('<html>413'), { status: 413, payload: '<html>413' }), TOO_LARGE],
  [Object.assign(new Error('Upload failed: 413'), { status: 413 }), TOO_LARGE],
  [Object.assign(new Error('At most 5 MB'), { status: 413, payload: { error: 'At most 5 MB' } }), 'At most 5 MB'],
  [new SyntaxError(`Unexpected token '<'`), UNREADABLE],
  [Object.assign(new Error('signal timed out'), { name: 'TimeoutError' }), 'The server did not answer in time.'],
  [new Error('The size must be < 5 MB, as in <name>.pdf'), 'The size must be < 5 MB, as in <name>.pdf'],
  [new Error(' '), 'Could not save'],
])('%s reads "%s"', (error, expected) => {
  expect(failureText(error, 'Could not save')).toBe(expected);
});

test('what a request threw reads as a lost connection, in whatever words', async () => {
  const error = await fromNetwork(Promise.reject(new TypeError('Laden fehlgeschlagen'))).catch((thrown) => thrown);
  expect(failureText(error, 'Could not save')).toMatch("The server can't be reached.");
});
