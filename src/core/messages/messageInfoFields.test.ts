import { expect, it } from 'vitest';
import { assignMessageInfoFields } from './messageInfoFields';
import { readConversationTemperature, readUserBranchDisplayIndex } from './messageInfoReaders';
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
  expect(assignMessageInfoFields({ ...message }, source)).toStrictEqual({ ...message, ...fields });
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
