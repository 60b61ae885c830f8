import fc from 'fast-check';
import { describe, expect, it, vi } from 'vitest';
import { anyDialog, branches, linearDialog } from '@/core/dialog/dialogs.fixtures';
import { conversationFromRawDialog, flattenRawDialogToMessages } from '@/core/dialog/flattenDialog';
import { answer, user } from '@/core/messages/messages.fixtures';
import type { ChatMessage } from '@/core/messages/types';
import { pickDialogRootSchemaFields } from './dialogSchema';
import { validateAgainstSchema } from './validateAgainstSchema';
import { validateConversationIntegrityReadOnly } from './validateConversationIntegrityReadOnly';
import { validateMessageStructure } from './validateMessageStructure';

describe('the stored schema', () => {
  const document = {
    owner: 'o',
    dialogFolder: 'f',
    title: 't',
    dialog: [],
    last_modified_timestamp: 't',
    creation_timestamp: 't',
  };

  it('picks its fields in its order', () => {
    const picked = pickDialogRootSchemaFields({
      title: null,
      id: 'x',
      metadata: { pendingCreate: true, source: 'user' },
      draft: { launcher: 'x', version: 1 },
    });
    expect(JSON.stringify(picked)).toBe('{"draft":{"version":1},"metadata":{"source":"user"},"title":null}');
    expect(pickDialogRootSchemaFields({ metadata: ['list'] })).toEqual({ metadata: ['list'] });
  });

  it('lists every deviation', () => {
    expect(validateAgainstSchema(document)).toEqual({ valid: true, issues: [] });
    const faults = {
      title: '',
      dialog: 'x',
      messages: [],
      metadata: { pendingCreate: true },
      draft: { launcher: 'x' },
    };
    expect(validateAgainstSchema({ ...document, ...faults })).toEqual({
      valid: false,
      issues: [
        'Missing required field: title',
        'Unexpected field not in schema: messages',
        'Unexpected metadata field not in schema: pendingCreate',
        'Unexpected draft field not in schema: launcher',
        'dialog field must be an array',
      ],
    });
  });
});

it('reports the path of the first malformed message, at any depth', () => {
  const warn = vi.fn();
  expect(validateMessageStructure(user('q', { responses: [answer('a'), answer(''), answer('')] }), 'm', warn)).toBe(
    false,
  );
  expect(warn.mock.calls).toEqual([
    [
      '[validateMessageStructure] Missing required fields at m.responses[1]:',
      { hasRole: true, hasContent: false, role: 'assistant', contentLength: 0 },
    ],
  ]);
  expect(validateMessageStructure(flattenRawDialogToMessages(linearDialog(30_000))[0], 'm')).toBe(true);
});

describe('the integrity check', () => {
  const withVersions = (length: number) =>
    answer('a', { responses: Array.from({ length }, () => user('v')), userBranchMetadata: branches(length) });
  const parentAssistantBranchContext = { parentAssistantBranchIndex: 0, parentDialogIndex: 1, depth: 0 };

  it('passes every well-formed document', () => {
    fc.assert(
      fc.property(anyDialog, (raw) => validateConversationIntegrityReadOnly(conversationFromRawDialog(raw)).valid),
    );
  });

  it.each<[ChatMessage, string[]]>([
    [
      { role: 'system', content: '' } as unknown as ChatMessage,
      ['Message 0: Missing role or content', 'Message 0: Invalid role "system"'],
    ],
    [
      user('q', { responses: [], assistantBranchMetadata: branches(0) }),
      ['Assistant branch metadata mismatch: expected 0, got 0 branches'],
    ],
    [
      { ...withVersions(2), userBranchMetadata: branches(3) },
      ['User branch metadata mismatch: expected 3, got 2 branches'],
    ],
    [withVersions(10), []],
    [withVersions(11), ['User branches exceed limit: 11 > 10']],
    [{ ...withVersions(2), activeUserBranchIndex: 2 }, ['activeUserBranchIndex 2 out of bounds (2 branches)']],
    [
      user('q', { userBranchInfo: { branchIndex: 1, createdAt: 't', editedFrom: 0, parentAssistantBranchContext } }),
      ['Nested message points to invalid parent index 1 (total messages: 1)'],
    ],
  ])('case %#', (message, issues) => {
    expect(validateConversationIntegrityReadOnly({ messages: [message] }).issues).toEqual(issues);
  });
});
