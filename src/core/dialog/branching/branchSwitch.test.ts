import fc from 'fast-check';
import { describe, expect, it } from 'vitest';
import { answerNode, anyDialog, branchedDialog, branches, userNode } from '@/core/dialog/dialogs.fixtures';
import { conversationFromRawDialog, flattenRawDialogToMessages } from '@/core/dialog/flattenDialog';
import type { BranchChange, RawDialog } from '@/core/dialog/types';
import { answer, contents, user } from '@/core/messages/messages.fixtures';
import type { ChatMessage } from '@/core/messages/types';
import type { ModelEntry } from '@/core/models/types';
import { getBranchNavigatorState, resolveBranchNavigatorPlacement } from './branchNavigator';
import { applyBranchIndexInRawDialog, runBranchSwitch } from './branchSwitch';
import { normalizeActivePathMessages } from './normalizeActivePathMessages';
import { resolveBranchModelFromOwnerMessage } from './resolveBranchModelFromOwnerMessage';

function placementsIn(raw: RawDialog) {
  const messages = normalizeActivePathMessages(flattenRawDialogToMessages(raw));
  return messages.map((_message, index) => resolveBranchNavigatorPlacement(messages, index, raw));
}

describe('navigators', () => {
  it('sit on the shown root and the shown answer', () => {
    const root = { branchType: 'user', isRootLevel: true };
    expect(placementsIn(branchedDialog())).toEqual([
      { ...root, ownerNodeId: 'R1', state: { ...root, totalBranches: 2, currentIndex: 1 } },
      {
        branchType: 'assistant',
        ownerNodeId: 'R1',
        state: { branchType: 'assistant', totalBranches: 2, currentIndex: 1 },
      },
      null,
      null,
    ]);
  });

  it('need branch metadata on the owner, except for versions that a message holds itself', () => {
    const twoAnswers = user('q', { nodeId: 'Q', responses: [answer('a'), answer('b')] });
    expect(getBranchNavigatorState(twoAnswers)).toEqual({ totalBranches: 2, currentIndex: 0, branchType: 'assistant' });
    expect(resolveBranchNavigatorPlacement([twoAnswers, answer('a')], 1)).toBeNull();

    const twoVersions = user('q', {
      nodeId: 'Q',
      activeUserBranchIndex: 1,
      responses: [user('a'), answer('x'), user('b')],
    });
    expect(resolveBranchNavigatorPlacement([twoVersions], 0)).toEqual({
      ownerNodeId: 'Q',
      branchType: 'user',
      state: { totalBranches: 2, currentIndex: 1, branchType: 'user' },
    });
  });
});

describe('a switch', () => {
  it('shows the next alternative at any navigator, and the switch back restores the document', () => {
    fc.assert(
      fc.property(anyDialog, (raw) => {
        const shown = contents(flattenRawDialogToMessages(raw));
        placementsIn(raw).forEach((placement, index) => {
          if (!placement) return;
          const { currentIndex, totalBranches } = placement.state;
          const change = { ...placement, parentNodeId: placement.ownerNodeId };
          const branchIndex = (currentIndex + 1) % totalBranches;

          const switched = applyBranchIndexInRawDialog(structuredClone(raw), { ...change, branchIndex });
          expect(contents(flattenRawDialogToMessages(switched)).slice(0, index + 1)).toEqual([
            ...shown.slice(0, index),
            shown[index]?.replace(/\d$/, `${branchIndex}`),
          ]);
          const restored = applyBranchIndexInRawDialog(switched, { ...change, branchIndex: currentIndex });
          expect(restored).toEqual({ ...raw, last_modified_timestamp: expect.any(String) });
        });
      }),
    );
  });

  it.each<[Partial<BranchChange>, string]>([
    [{ isRootLevel: true, branchIndex: 2 }, 'Invalid root branch index'],
    [{ isRootLevel: true, branchIndex: Number.NaN }, 'Invalid root branch index'],
    [{ isRootLevel: true, branchIndex: 1 }, 'Cannot switch to an empty root branch'],
    [{ parentNodeId: 'unknown' }, 'Branch parent node not found in dialog tree'],
    [{ parentNodeId: 'R', branchIndex: 1 }, 'Invalid branch index for parent node'],
    [{ parentNodeId: 'R', branchIndex: -1 }, 'Invalid branch index for parent node'],
  ])('refuses %j', (change, message) => {
    const raw = { dialog: [userNode('R', [answerNode('A')]), userNode(' ')], dialogBranchMetadata: branches(2) };
    expect(() => applyBranchIndexInRawDialog(raw, { branchIndex: 0, branchType: 'assistant', ...change })).toThrow(
      message,
    );
  });

  it('is stored before the conversation is read again, and not at all when it is refused', async () => {
    let stored = branchedDialog();
    const storage = {
      loadRawDialog: async () => structuredClone(stored),
      putRawDialog: async (_id: string, raw: RawDialog) => {
        await Promise.resolve();
        stored = raw;
      },
      loadConversation: async () => conversationFromRawDialog(stored),
    };
    const change = { parentNodeId: 'R1', branchType: 'assistant' } as const;
    await expect(runBranchSwitch('chat', { ...change, branchIndex: 2 }, storage)).rejects.toThrow(
      'Invalid branch index',
    );
    expect(stored).toEqual(branchedDialog());
    const reloaded = await runBranchSwitch('chat', { ...change, branchIndex: 0 }, storage);
    expect(contents(reloaded.messages)).toEqual(['R1', 'A']);
  });
});

describe('the model of a branch', () => {
  const enabled = { id: 'on', name: ' Swift ', enabled: true } as ModelEntry;
  const catalog = [{ id: 'off', name: 'Old', enabled: false } as ModelEntry, enabled];

  it.each<[Partial<ChatMessage>, unknown]>([
    [{ metadata: { modelId: ' on ' } }, enabled],
    [{ metadata: { modelId: 'off', modelName: 'Stored' } }, { id: 'off', name: 'Stored' }],
    [{ modelId: 'gone' }, { id: 'gone', name: 'gone' }],
    [{ model: { id: 'gone', name: 'swift' } }, enabled],
    [{ model: { id: '', name: 'Old' } }, { id: 'Old', name: 'Old' }],
    [{ metadata: { name: 'SWIFT' } }, enabled],
    [{}, null],
  ])('of %j', (fields, model) => {
    const owner = user('q', { responses: [user('version'), answer('a'), answer('b', fields)] });
    expect(resolveBranchModelFromOwnerMessage(owner, 1, 'assistant', catalog)).toEqual(model);
  });
});
