import { resolveBranchContextForSend } from '@/core/dialog/branching/branchContext';
import { normalizeActivePathMessages } from '@/core/dialog/branching/normalizeActivePathMessages';
import { flattenRawDialogToMessages } from '@/core/dialog/flattenDialog';
import type { DialogNode, RawDialog } from '@/core/dialog/types';
import { mergeServerRefreshWithLocalMessages } from '@/library/messages/merging/mergeServerRefreshWithLocalMessages';
import { measure } from './support/measure';
import { heading, reportTime } from './support/report';

const TIMESTAMP = '2026-01-01T00:00:00.000Z';

function storedNode(type: 'user' | 'assistant', nodeId: string, response: DialogNode[]): DialogNode {
  const text = `${nodeId}: ${'Some words of an ordinary message. '.repeat(type === 'user' ? 3 : 30)}`;
  const node = { type, text, nodeId, timestamp: TIMESTAMP, metadata: { id: nodeId, modelId: 'model' }, response };
  for (const child of response) child.parentNodeId = nodeId;
  if (type === 'user') return node;
  return {
    ...node,
    model: { id: 'model', name: 'Model' },
    completion_tokens: 240,
    durableStreamingStatus: 'completed',
  };
}

/** A chat of `length` shown messages, in which every `regenerateEvery`th question has a second answer. */
function storedChat(length: number, regenerateEvery = Infinity): RawDialog {
  let next: DialogNode[] = [];
  for (let turn = length / 2; turn > 0; turn--) {
    const answers = [storedNode('assistant', `a${turn}`, next)];
    if (turn % regenerateEvery === 0) answers.push(storedNode('assistant', `b${turn}`, []));
    next = [storedNode('user', `u${turn}`, answers)];
  }
  return { dialog: next };
}

function reportFlattening(situation: string, raw: RawDialog, limitMs?: number): void {
  reportTime(
    situation,
    measure(() => flattenRawDialogToMessages(raw)),
    limitMs,
  );
}

heading('Flattening a stored conversation');
reportFlattening('1,000 messages', storedChat(1_000));
reportFlattening('10,000 messages', storedChat(10_000), 30);
reportFlattening('10,000 messages, every tenth answer regenerated', storedChat(10_000, 10), 30);

heading('Working on 10,000 flattened messages');
const messages = flattenRawDialogToMessages(storedChat(10_000));
reportTime(
  'normalising the shown list',
  measure(() => normalizeActivePathMessages(messages)),
);
reportTime(
  'the branch context of a send',
  measure(() => resolveBranchContextForSend({ messages })),
);
reportTime(
  'merging a refresh',
  measure(() => mergeServerRefreshWithLocalMessages(messages, messages)),
);
