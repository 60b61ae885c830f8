import { describe, expect, it, vi } from 'vitest';
import { branches, linearDialog, userNode } from '@/core/dialog/dialogs.fixtures';
import type { RawDialog } from '@/core/dialog/types';
import { user } from '@/core/messages/messages.fixtures';
import { deriveEncryptionContentFlags } from './encryptionFlags';
import {
  conversationNeedsBranchedDialogMerge,
  mergeWithStoredRawDialog,
  resolveDialogToWrite,
} from './mergeWithStoredRawDialog';
import { applyMergedDialogPayloadToSaveData, buildConversationSavePayload } from './saveData';

describe('the branched save', () => {
  const stored = { title: 'old', owner: 'me', dialog: ['A', 'B', 'C'].map((id) => userNode(id)), activeDialogIndex: 2 };
  const incoming = (nodeId: string): RawDialog => ({ title: 'new', dialog: [{ ...userNode(nodeId), text: 'new' }] });
  const storedChatOf = (length: number) => ({ dialog: [...(linearDialog(length).dialog ?? []), userNode('other')] });

  it.each([
    [{}, false],
    [{ activeDialogIndex: 1 }, true],
    [{ activeDialogIndex: 0, dialogBranchMetadata: branches(2) }, true],
  ])('is needed for %j: %s', (conversation, needed) => {
    expect(conversationNeedsBranchedDialogMerge(conversation)).toBe(needed);
  });

  it.each([
    ['B', 0, ['A', 'new', 'C']],
    ['X', 0, ['new', 'B', 'C']],
    ['X', 9, ['A', 'B', 'new']],
    ['X', undefined, ['A', 'B', 'new']],
  ])('of root %s at index %s gives %j', (nodeId, activeIndex, texts) => {
    const result = mergeWithStoredRawDialog(stored, incoming(nodeId), activeIndex, { clientClaimedRootCount: 3 });
    expect(resolveDialogToWrite(result)).toMatchObject({
      title: 'new',
      owner: 'me',
      dialog: texts.map((text) => ({ text })),
      activeDialogIndex: texts.indexOf('new'),
      dialogBranchMetadata: { totalBranches: 3 },
    });
  });

  it.each<[string, RawDialog, RawDialog, boolean]>([
    ['single_root_storage', linearDialog(5), incoming('X'), true],
    ['empty_incoming_dialog', stored, { dialog: [] }, false],
    [
      'storage_has_fewer_roots_than_client_claimed',
      stored,
      { ...incoming('B'), dialogBranchMetadata: branches(4) },
      false,
    ],
    ['incoming_branch_shrink', storedChatOf(3), linearDialog(1), false],
  ])(
    'falls back with %s, and writes only where no branch is lost',
    (fallbackReason, storedDocument, payload, writes) => {
      const result = mergeWithStoredRawDialog(storedDocument, payload);
      expect(result).toEqual({ merged: false, payload, fallbackReason });
      expect(resolveDialogToWrite(result)).toBe(writes ? payload : null);
    },
  );

  it.each([
    [4, 2, true],
    [2, 1, true],
    [30_000, 14_999, false],
  ])('of %i stored against %i incoming messages merges: %s', (storedCount, incomingCount, merged) => {
    const warn = vi.fn();
    expect(mergeWithStoredRawDialog(storedChatOf(storedCount), linearDialog(incomingCount), 0, { warn }).merged).toBe(
      merged,
    );
    expect(warn).toHaveBeenCalledTimes(merged ? 0 : 1);
  });
});

it.each([
  [
    { id: 'x', dialog: [1, 2], activeDialogIndex: 5, dialogBranchMetadata: { totalBranches: 9 } },
    { dialog: [1, 2], activeDialogIndex: 1, dialogBranchMetadata: { totalBranches: 2 } },
  ],
  [{ activeDialogIndex: 0, dialogBranchMetadata: {} }, { dialogBranchMetadata: {} }],
])('replaces the save data with the schema fields of %j', (payload, expected) => {
  const saveData = { stale: true };
  applyMergedDialogPayloadToSaveData(saveData, payload);
  expect(saveData).toStrictEqual(expected);
});

it('stamps a conversation and drops its blank search domains', () => {
  expect(buildConversationSavePayload({ title: 't', searchDomains: ['a.example', ' ', 3] }, { now: 'now' })).toEqual({
    title: 't',
    searchDomains: ['a.example'],
    creation_timestamp: 'now',
    last_modified_timestamp: 'now',
  });
  expect(buildConversationSavePayload({ creation_timestamp: 'then' }, { now: 'now' }).creation_timestamp).toBe('then');
});

it.each([
  [{ title: '<PBKDF2>x' }, true, false],
  [{ messages: [user('<PBKDF2>x')], encryption: false }, true, true],
  [{ title: 'plain', encryption: false }, false, false],
])('%j is encrypted: %s, against its flag: %s', (conversation, hasEncryptedContent, encryptionFlagMismatch) => {
  expect(deriveEncryptionContentFlags(conversation)).toMatchObject({ hasEncryptedContent, encryptionFlagMismatch });
});
