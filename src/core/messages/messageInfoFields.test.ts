import { expect, it } from 'vitest';
import { applyMessageInfoFieldsFromRecord, overlayMessageInfoFieldsWhenMissing } from './messageInfoFields';
import {
  readConversationTemperature,
  readUserBranchDisplayIndex,
  resolveDisplayableErrorMessage,
} from './messageInfoReaders';
import { answer, user } from './messages.fixtures';

const email = { messageId: 'm', userEmail: 'a@example.com' };

it.each([
  [{ completion_tokens: Infinity, streamingDuration: '3', privacyData: [], file: { filename: ' ' }, plugins: [] }, {}],
  [{ processing_metrics: [null, { phase: 'a' }, 3] }, { processing_metrics: [{ phase: 'a' }] }],
  [
    { plugins: [' ', 3, 'web'], fileContents: [] },
    { plugins: ['web'], fileContents: [] },
  ],
  [{ attachedEmailIds: [{ messageId: 'x' }, email] }, { attachedEmailIds: [email] }],
  [{ model: { id: ' a ', name: '' }, modelId: 'b' }, { model: { id: 'a', name: 'a' } }],
  [{ model: { name: 'N' } }, { model: { id: 'N', name: 'N' } }],
  [{ model: {}, modelSettings: { name: 'S' }, modelId: 'b' }, { model: { id: 'b', name: 'S' } }],
])('accepts of %j only %j', (source, fields) => {
  const message = answer('a', { completion_tokens: 1 });
  expect(applyMessageInfoFieldsFromRecord(message, source)).toStrictEqual({ ...message, ...fields });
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

it('reads a temperature of 0, else the selected one', () => {
  expect(readConversationTemperature({ temperature: 0, selectedTemperature: 0.3 })).toBe(0);
  expect(readConversationTemperature({ temperature: Number.NaN, selectedTemperature: 0.3 })).toBe(0.3);
});

it.each([
  [{ userBranchInfo: { branchIndex: 2, createdAt: '', editedFrom: 0 }, activeUserBranchIndex: 0 }, 3],
  [{ activeUserBranchIndex: 1 }, 2],
  [{ assistantBranchMetadata: { totalBranches: 2, createdAt: '' } }, 1],
  [{}, undefined],
])('numbers the version of %j as %s', (fields, number) => {
  expect(readUserBranchDisplayIndex(user('q', fields))).toBe(number);
});

it('shows only an error text that says something', () => {
  const shown = [' null ', 'undefined', ' ', 4, ' Failed '].map((value) => resolveDisplayableErrorMessage(value, '-'));
  expect(shown).toEqual(['-', '-', '-', '-', 'Failed']);
});
