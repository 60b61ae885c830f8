import fc from 'fast-check';
import { describe, expect, it } from 'vitest';
import { contents } from '@/core/messages/messages.fixtures';
import type { ChatMessage } from '@/core/messages/types';
import { deriveActivePathFromRawDialog } from './activePath';
import { normalizeBranchMetadata } from './branchMetadata';
import { answerNode, anyDialog, branchedDialog, branches, linearDialog, userNode } from './dialogs.fixtures';
import { conversationFromRawDialog, flattenRawDialogToMessages } from './flattenDialog';
import { stripOwnerIdFromRawDialog } from './stripOwnerIdFromRawDialog';
import type { DialogNode, RawDialog } from './types';

const flattenOne = (node: unknown) => flattenRawDialogToMessages({ dialog: [node as DialogNode] })[0];

function backToNode({ role, content, responses = [], ...fields }: ChatMessage): DialogNode {
  return { ...fields, type: role, text: content, response: responses.map(backToNode) };
}

describe('the active path', () => {
  it('follows the active indices and lists the branch points', () => {
    const { messages, ...fields } = conversationFromRawDialog(branchedDialog());
    expect(contents(messages)).toEqual(['R1', 'B', 'U', 'C']);
    expect(messages.map(({ responses }) => responses && contents(responses))).toEqual([
      ['A', 'B'],
      ['U'],
      ['C'],
      undefined,
    ]);
    expect(fields).toEqual({
      id: 'chat',
      title: 'Conversation',
      activeDialogIndex: 1,
      dialogBranchMetadata: branches(2),
    });
    expect(deriveActivePathFromRawDialog(branchedDialog())).toEqual([
      { nodeId: 'R1', activeIndex: 1, branchType: 'assistant' },
    ]);
  });

  it('shows the first child for an index that names none, where the branch point walk stops', () => {
    const versions = [userNode('U0', [answerNode('B'), answerNode('C')]), userNode('U1')];
    const raw = { dialog: [userNode('R', [answerNode('A', versions, 3)]), userNode('other')], activeDialogIndex: 5 };
    expect(contents(flattenRawDialogToMessages(raw))).toEqual(['R', 'A', 'U0', 'B']);
    expect(deriveActivePathFromRawDialog(raw)).toEqual([{ nodeId: 'A', activeIndex: 3, branchType: 'user' }]);
  });

  it('loses nothing: flattening and back gives the active root', () => {
    fc.assert(
      fc.property(anyDialog, (raw) => {
        const before = structuredClone(raw);
        const messages = flattenRawDialogToMessages(raw);
        expect(messages.slice(0, 1).map(backToNode)).toEqual([raw.dialog?.[raw.activeDialogIndex ?? 0]]);
        expect(messages.map((message) => message.parentNodeId)).toEqual(['ROOT', ...contents(messages).slice(0, -1)]);
        expect(messages.at(-1)?.responses).toBeUndefined();
        expect(raw).toEqual(before);
      }),
    );
  });

  it('flattens a very long chat into one record a node', () => {
    const messages = flattenRawDialogToMessages(linearDialog(50_000));
    expect(messages.length).toBe(50_000);
    expect(messages.every((message, index) => message.responses?.[0] === messages[index + 1])).toBe(true);
  });

  it.each([[undefined], ['text'], [{}], [[]], [[null]]])('finds nothing in a dialog of %j', (dialog) => {
    expect(flattenRawDialogToMessages({ dialog } as RawDialog)).toEqual([]);
    expect(deriveActivePathFromRawDialog({ dialog } as RawDialog)).toBeUndefined();
  });
});

describe('one node', () => {
  it('drops what is malformed', () => {
    const node = {
      type: 'bot',
      text: 4,
      nodeId: 7,
      metadata: [],
      durableStreamingStatus: 'odd',
      files: {},
      response: [null],
    };
    expect(flattenOne(node)).toStrictEqual({ role: 'assistant', content: '' });
  });

  it.each([
    ['assistant', '', 'abc'],
    ['assistant', 'done', undefined],
    ['user', '', undefined],
  ])('as %s with the text %j has the partial text %j', (type, text, partialText) => {
    expect(flattenOne({ type, text, partialText: 'abc' })?.partialText).toBe(partialText);
  });

  it.each([
    [{ modelId: ' a ', metadata: { modelId: 'b' }, model: { id: 'c' } }, { modelId: 'a' }],
    [{ metadata: { modelId: 'b' }, model: { id: 'c' } }, { modelId: 'b' }],
    [
      { model: { id: 'c', name: ' C ' }, modelSettings: { name: 'S' } },
      { modelId: 'c', modelName: 'C' },
    ],
    [
      { modelSettings: { name: 'S' }, metadata: { id: 'm', modelName: 'M' } },
      { id: 'm', modelName: 'S' },
    ],
  ])('names the model of %j', (fields, metadata) => {
    expect(flattenOne({ type: 'assistant', ...fields })?.metadata).toEqual(metadata);
  });

  it.each([
    [0, ' v0 '],
    [1, 'own'],
    [9, 'v2'],
    [-1, 'own'],
  ])('with versions of itself and the index %i shows %j', (activeUserBranchIndex, content) => {
    const response = [userNode(' v0 '), userNode(' '), userNode('v2')];
    const node = { type: 'user', text: 'own', response, userBranchMetadata: {}, activeUserBranchIndex };
    expect(flattenOne(node)?.content).toBe(content);
  });

  it('carries the information fields', () => {
    expect(flattenOne({ completion_tokens: 5, modelId: 'm' })).toMatchObject({
      completion_tokens: 5,
      model: { id: 'm' },
    });
  });
});

it.each([
  [undefined, undefined],
  [
    { totalBranches: 2, other: 1 },
    { totalBranches: 2, createdAt: '1970-01-01T00:00:00.000Z' },
  ],
  [
    { totalBranches: '2', lastBranchedAt: 't' },
    { totalBranches: 0, createdAt: 't', lastBranchedAt: 't' },
  ],
])('normalises the branch record %j', (stored, normalised) => {
  expect(normalizeBranchMetadata(stored)).toStrictEqual(normalised);
});

it('strips the owner id and keeps the owner', () => {
  expect(stripOwnerIdFromRawDialog({ owner_id: 1, owner: 'me' })).toStrictEqual({ owner: 'me' });
});
