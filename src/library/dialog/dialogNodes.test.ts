import fc from 'fast-check';
import { expect, it } from 'vitest';
import { answerNode, anyDialog, linearDialog, userNode } from '@/core/dialog/dialogs.fixtures';
import { findNodeById } from '@/core/dialog/dialogTree';
import type { DialogNode } from '@/core/dialog/types';
import { answer, user } from '@/core/messages/messages.fixtures';
import { assignNodeIds, buildNodeMap, ensureNodeIdForProgrammaticAppend, getPathToNode } from './dialogNodes';

const NODE_ID = /^msg_\d+_[0-9a-z]{1,9}$/;

it('finds every node and the path to it', () => {
  fc.assert(
    fc.property(anyDialog, ({ dialog }) => {
      for (const [id, node] of buildNodeMap(dialog)) {
        expect(findNodeById(dialog, id)).toBe(node);
        expect(getPathToNode(dialog, id)?.join('.')).toBe(id);
      }
      expect(getPathToNode(dialog, 'unknown')).toBeNull();
    }),
    { numRuns: 25 },
  );
});

it('keeps the later of two nodes with one id, and finds the path into a very deep one', () => {
  const dialog = [userNode('R', [answerNode('twin')]), userNode('twin')];
  expect(buildNodeMap(dialog).get('twin')?.type).toBe('user');
  expect(getPathToNode(linearDialog(50_000).dialog, 'n49999')?.length).toBe(50_000);
});

it('fills missing ids and corrects parent ids', () => {
  const child: DialogNode = { nodeId: 'kept', parentNodeId: 'stale' };
  const root: DialogNode = { nodeId: '', response: [child] };
  assignNodeIds([root]);
  expect(root).toMatchObject({ nodeId: expect.stringMatching(NODE_ID), parentNodeId: 'ROOT' });
  expect(child).toEqual({ nodeId: 'kept', parentNodeId: root.nodeId });
});

it('gives an id only to a first user message that has none', () => {
  expect(ensureNodeIdForProgrammaticAppend(user('a'), 0).nodeId).toMatch(NODE_ID);
  expect(ensureNodeIdForProgrammaticAppend(user('a', { nodeId: 'own' }), 0).nodeId).toBe('own');
  expect(ensureNodeIdForProgrammaticAppend(user('a'), 1).nodeId).toBeUndefined();
  expect(ensureNodeIdForProgrammaticAppend(answer('a'), 0).nodeId).toBeUndefined();
});
