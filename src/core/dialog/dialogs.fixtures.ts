import fc from 'fast-check';
import type { BranchMetadata, BranchType, DialogNode, RawDialog } from './types';

export const branches = (totalBranches: number): BranchMetadata => ({
  totalBranches,
  createdAt: '2026-01-01T00:00:00.000Z',
});

/** A well-formed node whose text is its id. */
function node(type: BranchType, nodeId: string, response: DialogNode[], activeIndex: number): DialogNode {
  for (const child of response) child.parentNodeId = nodeId;
  const branchFields =
    type === 'user'
      ? { activeAssistantBranchIndex: activeIndex, assistantBranchMetadata: branches(response.length) }
      : { activeUserBranchIndex: activeIndex, userBranchMetadata: branches(response.length) };
  return { type, text: nodeId, nodeId, parentNodeId: 'ROOT', response, ...(response.length > 1 && branchFields) };
}

export const userNode = (id: string, answers: DialogNode[] = [], active = 0) => node('user', id, answers, active);
export const answerNode = (id: string, next: DialogNode[] = [], active = 0) => node('assistant', id, next, active);

/** Two roots, of which the second has two answers. Shown: R1, B, U, C. */
export function branchedDialog(): RawDialog {
  return {
    id: 'chat',
    dialog: [userNode('R0'), userNode('R1', [answerNode('A'), answerNode('B', [userNode('U', [answerNode('C')])])], 1)],
    activeDialogIndex: 1,
    dialogBranchMetadata: branches(2),
  };
}

export function linearDialog(length: number): RawDialog {
  let nodes: DialogNode[] = [];
  for (let index = length - 1; index >= 0; index--) {
    nodes = [index % 2 === 0 ? userNode(`n${index}`, nodes) : answerNode(`n${index}`, nodes)];
  }
  return { dialog: nodes };
}

type Shape = { children: Shape[]; pick: number };

function anyShape(depth: number): fc.Arbitrary<Shape> {
  const children = depth === 0 ? fc.constant<Shape[]>([]) : fc.array(anyShape(depth - 1), { maxLength: 3 });
  return fc.record({ children, pick: fc.nat(5) });
}

function growNode({ children, pick }: Shape, id: string, type: BranchType): DialogNode {
  const below = children.map((child, index) =>
    growNode(child, `${id}.${index}`, type === 'user' ? 'assistant' : 'user'),
  );
  return node(type, id, below, pick % Math.max(below.length, 1));
}

/** Well-formed documents. A node's id and text is its path: "1.0" is the first child of the second root. */
export const anyDialog: fc.Arbitrary<RawDialog> = fc
  .tuple(fc.array(anyShape(5), { minLength: 1, maxLength: 3 }), fc.nat(5))
  .map(([roots, pick]) => ({
    dialog: roots.map((root, index) => growNode(root, `${index}`, 'user')),
    activeDialogIndex: pick % roots.length,
    dialogBranchMetadata: branches(roots.length),
  }));
