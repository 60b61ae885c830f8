import fc from 'fast-check';
import { describe, expect, it } from 'vitest';
import { deriveActivePathFromRawDialog } from '@/core/dialog/activePath';
import { answerNode, anyDialog, branches, linearDialog, userNode } from '@/core/dialog/dialogs.fixtures';
import { conversationFromRawDialog, flattenRawDialogToMessages } from '@/core/dialog/flattenDialog';
import { answer, contents, user } from '@/core/messages/messages.fixtures';
import {
  extractActivePathDeep,
  resolveBranchContextForSend,
  resolveBranchContextForSendFromRaw,
} from './branchContext';
import { normalizeActivePathMessages } from './normalizeActivePathMessages';

describe('the branch context of a send', () => {
  it.each([
    [undefined, {}],
    [{ messages: [] }, {}],
    [{ activeDialogIndex: 2 }, { activeDialogIndex: 2 }],
    [{ dialogBranchMetadata: branches(2) }, { activeDialogIndex: 0 }],
  ])('of %j is %j', (conversation, context) => {
    expect(resolveBranchContextForSend(conversation)).toStrictEqual(context);
  });

  it('names the branch points of the stored document, whether the list is whole, normalised or only nested', () => {
    fc.assert(
      fc.property(anyDialog, (raw) => {
        const activePath = deriveActivePathFromRawDialog(raw);
        const { messages } = conversationFromRawDialog(raw);
        expect(resolveBranchContextForSend({ messages }).activePath).toEqual(activePath);
        expect(resolveBranchContextForSend({ messages: normalizeActivePathMessages(messages) }).activePath).toEqual(
          activePath,
        );
        expect(extractActivePathDeep(messages.slice(0, 1))).toEqual(activePath ?? []);
        expect(extractActivePathDeep(messages.map((message) => structuredClone(message)))).toEqual(activePath ?? []);
      }),
    );
  });

  it('names the alternative that is shown when the stored index names none', () => {
    const raw = { dialog: [userNode('R', [answerNode('A'), answerNode('B')], 7)] };
    expect(resolveBranchContextForSendFromRaw(raw).activePath?.[0]?.activeIndex).toBe(0);
  });

  it('falls back to what the stored totals claim', () => {
    const raw = {
      dialog: [{ ...userNode('R', [answerNode('A')]), assistantBranchMetadata: branches(2) }],
      activeDialogIndex: 0,
    };
    expect(resolveBranchContextForSendFromRaw(raw)).toEqual({
      activePath: [{ nodeId: 'R', activeIndex: 0, branchType: 'assistant' }],
      activeDialogIndex: 0,
    });
  });

  it('is empty for a very long chat without branches', () => {
    expect(resolveBranchContextForSendFromRaw(linearDialog(30_000))).toEqual({});
  });
});

describe('the normalised list', () => {
  it('shows the whole active path once, with responses only where there are alternatives', () => {
    fc.assert(
      fc.property(anyDialog, (raw) => {
        const messages = flattenRawDialogToMessages(raw);
        const normalised = normalizeActivePathMessages(messages);
        expect(contents(normalised)).toEqual(contents(messages));
        expect(normalised.filter((message) => message.responses?.length === 1)).toEqual([]);
      }),
    );
  });

  const nested = answer('x', { nodeId: 'X' });
  it.each([
    ['nothing follows', [], ['q', 'x']],
    ['a question follows', [user('next')], ['q', 'x', 'next']],
    ['the same text follows', [answer('x', { nodeId: 'other' })], ['q', 'x']],
    ['its regenerate placeholder follows', [answer('', { nodeId: 'X' })], ['q', '']],
  ])('holds a nested answer once when %s', (_case, rest, shown) => {
    expect(contents(normalizeActivePathMessages([user('q', { responses: [nested] }), ...rest]))).toEqual(shown);
  });

  it('drops flat copies of an answer nested beside versions of the question', () => {
    const question = user('q', { responses: [user('v0'), user('v1'), nested] });
    expect(contents(normalizeActivePathMessages([question, nested, nested, answer('y')]))).toEqual(['q', 'y']);
  });
});
