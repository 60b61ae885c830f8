import { describe, expect, it } from 'vitest';
import { answerNode, branchedDialog, branches, userNode } from '@/core/dialog/dialogs.fixtures';
import { flattenRawDialogToMessages } from '@/core/dialog/flattenDialog';
import type { ActivePathEntry } from '@/core/dialog/types';
import { answer, contents, user } from '@/core/messages/messages.fixtures';
import type { ChatMessage } from '@/core/messages/types';
import { buildRawDialogAfterRootEdit } from './buildRawDialogAfterRootEdit';
import { resolveParentAssistantForMidEdit } from './editLookups';
import {
  buildEditedUserMessageForSend,
  buildEditOperation,
  buildOptimisticMessagesForEdit,
  buildRootEditedUserMessageForSend,
  mergeActivePathForUserEdit,
  resolveNextUserBranchIndex,
  resolveParentAssistantIndexForUserEdit,
} from './editOperation';

const file = { filename: 'a.txt', token_count: 1, timestamp: 't', full_text_representation: '' };
const originalUser = user('old', { files: [file], knowledgeGrounding: true });

describe('an edit in the middle', () => {
  const parentAssistant = answer('B', { nodeId: ' B ', parentNodeId: 'R1', activeUserBranchIndex: 2 });
  const edit = { content: 'new', originalUser, parentAssistant, parentAssistantIndex: 1, branchIndex: 3 };

  it('hangs a new version under the answer before it', () => {
    const messages = flattenRawDialogToMessages(branchedDialog());
    expect([0, 2].map((index) => resolveParentAssistantIndexForUserEdit(messages, index))).toEqual([-1, 1]);

    const userMessage = buildEditedUserMessageForSend(edit) ?? user('refused');
    expect(userMessage).toMatchObject({ files: [file], knowledgeGrounding: true });
    expect(contents(buildOptimisticMessagesForEdit(messages, 1, userMessage))).toEqual(['R1', 'B', 'new']);
    expect(buildEditOperation({ userMessage, activePath: [], targetMessageIndex: 1 })).toStrictEqual({
      type: 'edit',
      targetMessageIndex: 1,
      branchingContext: {
        type: 'user_branch',
        parentNodeId: 'R1',
        targetNodeId: 'B',
        activeUserBranchIndex: 3,
        totalUserBranches: 4,
        userBranchInfo: {
          branchIndex: 3,
          createdAt: expect.any(String),
          editedFrom: 2,
          parentAssistantBranchContext: { parentAssistantBranchIndex: 0, parentDialogIndex: 1, depth: 0 },
        },
      },
    });
  });

  it('can remove all files', () => {
    expect(buildEditedUserMessageForSend({ ...edit, files: [] })?.files).toEqual([]);
  });

  it('is refused without ids', () => {
    expect(buildEditedUserMessageForSend({ ...edit, parentAssistant: answer('B', { parentNodeId: 'R1' }) })).toBeNull();
    expect(buildEditedUserMessageForSend({ ...edit, parentAssistant: answer('B', { nodeId: 'B' }) })).toBeNull();
    expect(buildEditOperation({ userMessage: user('q', { parentNodeId: 'R', targetNodeId: 'B' }) })).toBeNull();
  });

  it.each<[Partial<ChatMessage>, number]>([
    [{ responses: [user('a'), user('b')], userBranchMetadata: branches(5) }, 2],
    [{ userBranchMetadata: branches(5) }, 5],
    [{}, 1],
  ])('under %j gets the index %i', (fields, index) => {
    expect(resolveNextUserBranchIndex(answer('B', fields))).toBe(index);
  });

  it('puts its version on the active path', () => {
    const above: ActivePathEntry = { nodeId: 'R1', activeIndex: 1, branchType: 'assistant' };
    const edited = { nodeId: 'B', activeIndex: 2, branchType: 'user' };
    expect(mergeActivePathForUserEdit(undefined, 'B', 2)).toEqual([edited]);
    expect(mergeActivePathForUserEdit([above], 'B', 2)).toEqual([above, edited]);
    expect(mergeActivePathForUserEdit([above, { ...above, nodeId: 'B' }], 'B', 2)).toEqual([above, edited]);
    expect(mergeActivePathForUserEdit(undefined, undefined, 2)).toBeUndefined();
  });
});

describe('the stored parent of an edit', () => {
  it.each<[string, ChatMessage, number, string | undefined]>([
    ['by position before id', answer('A', { nodeId: 'A' }), 1, 'B'],
    ['by id, also off the active path', answer('A', { nodeId: 'A' }), 2, 'A'],
    ['by text when there is no id', answer(' C '), 2, 'C'],
    ['never by text when the id is unknown', answer('C', { nodeId: 'unknown' }), 2, undefined],
    ['never for a question', user('U'), 1, undefined],
  ])('is found %s', (_case, shown, index, nodeId) => {
    const messages = [...Array.from({ length: index }, () => user('q')), shown];
    expect(resolveParentAssistantForMidEdit(branchedDialog(), messages, index)?.nodeId).toBe(nodeId);
  });

  it('takes a missing parent id from the shown question', () => {
    const raw = { dialog: [{ ...userNode('R'), response: [{ ...answerNode('A'), parentNodeId: '' }] }] };
    expect(resolveParentAssistantForMidEdit(raw, [user('q', { nodeId: 'Q' }), answer('A')], 1)?.parentNodeId).toBe('Q');
  });
});

describe('an edit of the first message', () => {
  const edited = buildRootEditedUserMessageForSend({ content: 'new', originalUser, branchIndex: 2, editedFrom: 1 });

  it('adds an active root, which its operation targets', () => {
    const stored = branchedDialog();
    const { raw = {}, branchIndex } = buildRawDialogAfterRootEdit(stored, edited) ?? {};
    expect(branchIndex).toBe(2);
    expect(raw).toMatchObject({ id: 'chat', activeDialogIndex: 2, dialogBranchMetadata: branches(3) });
    expect(raw.dialog?.slice(0, 2)).toEqual(stored.dialog);
    expect(flattenRawDialogToMessages(raw)).toMatchObject([{ content: 'new', nodeId: edited.nodeId, files: [file] }]);
    expect(buildEditOperation({ userMessage: edited })?.branchingContext).toMatchObject({
      parentNodeId: 'ROOT',
      targetNodeId: edited.nodeId,
    });
  });

  it('is refused at ten roots', () => {
    const withRoots = (length: number) => ({ dialog: Array.from({ length }, () => userNode('R')) });
    expect(buildRawDialogAfterRootEdit(withRoots(9), edited)?.branchIndex).toBe(9);
    expect(buildRawDialogAfterRootEdit(withRoots(10), edited)).toBeNull();
  });
});
