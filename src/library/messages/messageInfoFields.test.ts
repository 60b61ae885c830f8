import { expect, it } from 'vitest';
import { answer, user } from '@/core/messages/messages.fixtures';
import {
  applyMessageInfoFieldsFromRecord,
  overlayMessageInfoFieldsWhenMissing,
  resolveDisplayableErrorMessage,
} from './messageInfoFields';

it('writes the fields of a record into a copy', () => {
  const message = answer('a', { completion_tokens: 1 });
  expect(applyMessageInfoFieldsFromRecord(message, { completion_tokens: 2 }).completion_tokens).toBe(2);
  expect(message.completion_tokens).toBe(1);
});

it('overlays only what is missing, matching responses by node id or else by position', () => {
  const unknown = answer('c', { nodeId: 'unknown' });
  const message = user('q', {
    completion_tokens: 0,
    plugins: [],
    responses: [answer('a'), answer('b', { nodeId: 'B' }), unknown],
  });
  const before = structuredClone(message);
  const responses = [1, 2, 3].map((tokens) =>
    answer('', { completion_tokens: tokens, nodeId: tokens === 3 ? 'B' : 'X' }),
  );

  expect(
    overlayMessageInfoFieldsWhenMissing(message, user('', { completion_tokens: 9, plugins: ['web'], responses })),
  ).toEqual(
    user('q', {
      completion_tokens: 0,
      plugins: ['web'],
      responses: [answer('a', { completion_tokens: 1 }), answer('b', { nodeId: 'B', completion_tokens: 3 }), unknown],
    }),
  );
  expect(message).toEqual(before);
});

it('shows only an error text that says something', () => {
  const shown = [' null ', 'undefined', ' ', 4, ' Failed '].map((value) => resolveDisplayableErrorMessage(value, '-'));
  expect(shown).toEqual(['-', '-', '-', '-', 'Failed']);
});
