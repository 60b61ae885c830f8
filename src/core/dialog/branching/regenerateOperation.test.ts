import { describe, expect, it } from 'vitest';
import { answerNode, branchedDialog, branches, userNode } from '@/core/dialog/dialogs.fixtures';
import { answer, user } from '@/core/messages/messages.fixtures';
import type { ChatMessage } from '@/core/messages/types';
import {
  canRegenerateAssistantMessage,
  findAssistantInRawDialog,
  resolveRegenerateTargetsFromRaw,
} from './regenerateLookups';
import {
  buildRegenerateOperation,
  replaceAssistantWithRegeneratePlaceholder,
  resolveParentUserForAssistantRegenerate,
  resolveRegenerateStreamTargetIndex,
} from './regenerateOperation';

const stored = answer('a', { nodeId: 'A' });
const unstored = answer('b', { metadata: { id: 'm', modelId: 'old' } });

it.each<[ChatMessage, boolean]>([
  [answer('text'), true],
  [answer('', { partialText: 'so far' }), true],
  [answer('', { durableStreamingStatus: 'completed' }), true],
  [answer('', { durableStreamingStatus: 'idle' }), false],
  [answer('text', { durableStreamingStatus: 'interrupted' }), false],
  [answer('text', { metadata: { interrupted_by_user: true } }), false],
  [answer('text', { metadata: { id: 'stopped-snapshot' } }), false],
  [user('text'), false],
])('%j can be regenerated: %s', (message, expected) => {
  expect(canRegenerateAssistantMessage(message)).toBe(expected);
});

describe('in the stored document', () => {
  it.each([
    ['C', 'U', 2, 1],
    ['A', 'R1', 0, 2],
  ])('%s answers %s', (nodeId, parentId, userMessageIndex, nextAssistantBranchCount) => {
    expect(resolveRegenerateTargetsFromRaw(branchedDialog(), answer('', { nodeId }))).toMatchObject({
      parentUser: { nodeId: parentId },
      assistantMessage: { nodeId },
      userMessageIndex,
      nextAssistantBranchCount,
    });
  });

  it('the earlier node wins, whichever id it matches by', () => {
    const raw = { dialog: [userNode('R', [{ ...answerNode('A'), metadata: { id: 'm' } }, answerNode('B')])] };
    expect(findAssistantInRawDialog(raw, { nodeId: 'B', metadataId: 'm' })?.assistant.nodeId).toBe('A');
    expect(findAssistantInRawDialog(raw, {})).toBeNull();
    expect(resolveRegenerateTargetsFromRaw({ dialog: [answerNode('A')] }, stored)).toBeNull();
  });
});

it('finds the question before the first or else the last copy of the answer', () => {
  expect(resolveParentUserForAssistantRegenerate([user('1'), stored, user('2'), stored], stored)?.content).toBe('1');
  expect(resolveParentUserForAssistantRegenerate([stored, user('2'), stored], stored)?.content).toBe('2');
  expect(resolveParentUserForAssistantRegenerate([user('1'), answer('no id')], answer('no id'))).toBeNull();
});

it('sends only the branch facts that are known', () => {
  const operation = (userMessage: ChatMessage) => buildRegenerateOperation({ userMessage, assistantMessage: stored });
  const context = { type: 'assistant_branch', parentNodeId: 'Q', targetNodeId: 'A', activeAssistantBranchIndex: 0 };
  expect(operation(user('q'))).toBeNull();
  expect(operation(user('q', { nodeId: 'Q' }))).toStrictEqual({ type: 'regenerate', branchingContext: context });
  expect(
    operation(user('q', { nodeId: 'Q', activeAssistantBranchIndex: 1, assistantBranchMetadata: branches(2) }))
      ?.branchingContext,
  ).toEqual({ ...context, activeAssistantBranchIndex: 1, totalAssistantBranches: 2 });
});

it('puts a placeholder in the place of the answer', () => {
  const messages = [user('1'), stored, user('2'), unstored];
  expect(replaceAssistantWithRegeneratePlaceholder(messages, stored, 'new').messages[1]).toEqual(
    answer('', { nodeId: 'A', metadata: { id: 'regenerating-A', regenerating: true, modelId: 'new' } }),
  );
  expect(replaceAssistantWithRegeneratePlaceholder(messages, unstored)).toEqual({
    targetIndex: 3,
    messages: [
      ...messages.slice(0, 3),
      answer('', { metadata: { id: 'regenerating-3', regenerating: true, modelId: 'old' } }),
    ],
  });
  expect(replaceAssistantWithRegeneratePlaceholder(messages, answer('c'))).toEqual({ messages, targetIndex: -1 });
});

it('streams into the flagged answer, else by node id, metadata id and position', () => {
  const messages = [user('q'), answer('c'), unstored, stored, answer('', { metadata: { regenerating: true } })];
  const target = { nodeId: 'A', metadataId: 'm', targetIndex: 1 };
  const found = [5, 4, 3, 2, 1].map((length) => resolveRegenerateStreamTargetIndex(messages.slice(0, length), target));
  expect(found).toEqual([4, 3, 2, 1, -1]);
  expect(resolveRegenerateStreamTargetIndex(messages, undefined)).toBe(-1);
});
