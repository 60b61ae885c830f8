import fc from 'fast-check';
import { expect, it } from 'vitest';
import { answer, user } from '@/core/messages/messages.fixtures';
import { answerNode, anyDialog, linearDialog, userNode } from './dialogs.fixtures';
import { buildNodeMap, findNodeById, findNodeInDialog, getPathToNode } from './dialogTree';
import { assignNodeIds, ensureNodeIdForProgrammaticAppend } from './nodeIds';
import type { DialogNode } from './types';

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

it('searches a whole subtree before the next sibling, also a very deep one', () => {
  const dialog = [userNode('R', [answerNode('twin')]), userNode('twin')];
  expect(findNodeById(dialog, 'twin')?.type).toBe('assistant');
  expect(buildNodeMap(dialog).get('twin')?.type).toBe('user');
  expect(getPathToNode(linearDialog(50_000).dialog, 'n49999')?.length).toBe(50_000);
});

it('never takes a node without an id for the one that a message without an id means', () => {
  const dialog = [userNode(''), { text: 'no id' }];
  expect(findNodeInDialog(dialog, '')).toBeNull();
  expect(findNodeInDialog(dialog, undefined)).toBeNull();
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
