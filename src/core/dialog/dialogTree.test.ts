import { expect, it } from 'vitest';
import { answerNode, linearDialog, userNode } from './dialogs.fixtures';
import { findNodeById, findNodeInDialog } from './dialogTree';

it('searches a whole subtree before the next sibling, also a very deep one', () => {
  const dialog = [userNode('R', [answerNode('twin')]), userNode('twin')];
  expect(findNodeById(dialog, 'twin')?.type).toBe('assistant');
  expect(findNodeById(linearDialog(50_000).dialog, 'n49999')?.nodeId).toBe('n49999');
});

it('never takes a node without an id for the one that a message without an id means', () => {
  const dialog = [userNode(''), { text: 'no id' }];
  expect(findNodeInDialog(dialog, '')).toBeNull();
  expect(findNodeInDialog(dialog, undefined)).toBeNull();
});
