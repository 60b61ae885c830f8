import { expect, it } from 'vitest';
import { branches } from '@/core/dialog/dialogs.fixtures';
import { answer, user } from '@/core/messages/messages.fixtures';
import { deriveFileContentsFromFiles, prepareMessageForRegeneration } from './branchingMessageContext';
import { findMessageByNodeIdInTree, getActiveBranchContent, summarizeBranching } from './messageBranches';

const unusable = { filename: 'notes', token_count: 4, timestamp: 't', full_text_representation: '' };
const withText = { ...unusable, filename: 'a.tar.GZ', full_text_representation: 'one  two\nthree' };

it('derives file contents from the entries with a text or an id', () => {
  expect(deriveFileContentsFromFiles([withText, unusable, { ...unusable, file_id: 'f' }])).toStrictEqual([
    {
      text: 'one  two\nthree',
      metadata: { source: 'a.tar.GZ', filetype: 'GZ', filesize: 14, char_count: 14, word_count: 3, token_count: 4 },
    },
    {
      text: '',
      file_id: 'f',
      metadata: {
        source: 'notes',
        filetype: 'notes',
        filesize: 0,
        char_count: 0,
        word_count: 0,
        token_count: 4,
        chat_attachment_id: 'f',
      },
    },
  ]);
  const own = [{ metadata: {} }];
  expect(deriveFileContentsFromFiles([withText], own)).toBe(own);
  expect(deriveFileContentsFromFiles([unusable])).toBeUndefined();
});

it('prepares a question to be sent again without its subtree', () => {
  const message = user('q', { nodeId: 'Q', primingContent: 'own', files: [withText], responses: [answer('a')] });
  const prepared = prepareMessageForRegeneration(message, '');
  expect(prepared).toMatchObject({
    nodeId: 'Q',
    primingContent: 'own',
    plugins: [],
    fileContents: [{ text: 'one  two\nthree' }],
  });
  expect(prepared).not.toHaveProperty('responses');
  expect(prepareMessageForRegeneration(message, 'given').primingContent).toBe('given');
});

it('counts branches by role', () => {
  const message = answer('own', { responses: [answer('x'), user('v0'), user('v1')], userBranchMetadata: branches(3) });
  expect(getActiveBranchContent({ ...message, activeUserBranchIndex: 1 })).toEqual({
    content: 'v1',
    branchIndex: 1,
    branchType: 'user',
  });
  expect(getActiveBranchContent({ ...message, activeUserBranchIndex: 5 })).toEqual({
    content: 'own',
    branchIndex: 0,
    branchType: 'none',
  });
  expect(summarizeBranching(message)).toEqual({
    hasUserBranches: true,
    hasAssistantBranches: false,
    userBranchCount: 3,
    assistantBranchCount: 1,
  });
});

it('searches one level below the list and no deeper', () => {
  const nested = answer('a', { nodeId: 'A', responses: [user('deep', { nodeId: 'D' })] });
  const messages = [user('1'), user('2', { responses: [nested] })];
  expect(findMessageByNodeIdInTree(messages, 'A')).toEqual({ message: nested, index: 1 });
  expect(findMessageByNodeIdInTree(messages, 'D')).toBeNull();
});
