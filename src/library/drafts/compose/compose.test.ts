import { beforeEach, describe, expect, test } from 'vitest';
import { chat } from '@/core/conversations/conversation.fixtures';
import { BLOCKED_STORE, sessionStore } from '@/library/drafts/sessionStore.fixtures';
import { resolveComposerSurfaceDraftState } from './composerSurface';
import { isComposerRecentlyEdited, resolveContentSyncAction, shouldBlockComposerValueOverwrite } from './composerValue';
import { isComposeSessionContinuation, markComposeSessionContinuation } from './composeSessionContinuation';
import { resolveComposerDraftStorageId, resolveDraftUploadSessionLookupIds } from './composeSessionIds';
import {
  getDraftComposerHydrationGateForTests,
  resetDraftComposerHydrationGateForTests,
  shouldDeferDiscardParkedDraftForHydration,
  shouldDeferDraftPersistenceForHydration,
  syncDraftComposerHydrationGate,
} from './hydrationGate';
import {
  shouldAllowDraftRehydrationAfterClear,
  shouldDeferParkedDraftHydration,
  shouldResetDiscardHadContentLatch,
  shouldResetDraftHydrationLatch,
  shouldRetryParkedDraftHydration,
  shouldSkipParkedDraftHydration,
} from './hydrationRules';
import { toEmptyComposeShellFromConversation } from './toEmptyComposeShellFromConversation';

const PAIR = { inPlaceMaterializeFromId: 'F', inPlaceMaterializedDraftId: 'D' };

test.each([
  ['F', 'D', ['D', 'F']],
  ['D', 'D', ['D', 'F']],
  ['other', 'other', ['other', 'F', 'D']],
  ['', null, ['F', 'D']],
])('the view on %j keeps its draft under %j', (conversationId, storageId, lookupIds) => {
  expect(resolveComposerDraftStorageId({ ...PAIR, conversationId })).toBe(storageId);
  expect(resolveDraftUploadSessionLookupIds({ ...PAIR, conversationId })).toEqual(lookupIds);
});

test.each([
  ['a', 'a', false, 'noop'],
  ['', 'typed', false, 'push_local_to_parent'],
  ['ty', 'typed', false, 'noop'],
  ['typed', 'ty', false, 'pull_parent_to_local'],
  ['typed', 'ty', true, 'push_local_to_parent'],
  ['typed', '', true, 'noop'],
])('owner %j, composer %j, focused %s: %s', (content, mentionPlainText, composerFocused, action) => {
  expect(resolveContentSyncAction({ content, mentionPlainText, composerFocused })).toBe(action);
});

test.each([
  ['long', 'x', {}, true],
  ['x', 'long', {}, false],
  ['long', 'x', { force: true }, false],
  ['x', 'long', { composerDomFocused: true }, true],
  ['', 'long', { composerDomFocused: true }, false],
  ['', '  ', { composerDomFocused: true }, true],
])('replacing %j by %j with %j is blocked: %s', (livePlainText, incomingPlainText, more, blocked) => {
  expect(shouldBlockComposerValueOverwrite({ livePlainText, incomingPlainText, ...more })).toBe(blocked);
});

test('an edit counts as recent for 2.5 s, also one at time 0', () => {
  expect([2499, 2500].map((now) => isComposerRecentlyEdited(0, now))).toEqual([true, false]);
});

describe('hydration', () => {
  const filled = { hasActiveComposerContent: true };
  const cleared = { hydrationLatchSet: true, composerWasPreviouslyNonEmpty: true, draftPromptText: 'hi' };
  const hydrated = { hydratedDraftId: 'D', conversationId: 'D', draftPromptText: 'hi' };

  test.each([
    [shouldSkipParkedDraftHydration, { userIntentionallyEmptied: true }, true],
    [shouldSkipParkedDraftHydration, { ...filled, ...PAIR, conversationId: 'D' }, true],
    [shouldSkipParkedDraftHydration, { ...PAIR, conversationId: 'D' }, false],
    [shouldSkipParkedDraftHydration, { ...filled, inPlaceMaterializeFromId: 'F', conversationId: 'F' }, false],
    [shouldDeferParkedDraftHydration, { isTyping: true }, true],
    [shouldDeferParkedDraftHydration, { composerFocused: true }, false],
    [shouldDeferParkedDraftHydration, { ...filled, composerFocused: true }, true],
    [shouldRetryParkedDraftHydration, hydrated, true],
    [shouldRetryParkedDraftHydration, { ...hydrated, liveComposerPlainText: 'x' }, false],
    [shouldAllowDraftRehydrationAfterClear, cleared, true],
    [shouldAllowDraftRehydrationAfterClear, { ...cleared, userIntentionallyEmptied: true }, false],
    [shouldResetDraftHydrationLatch, { previousViewId: 'A', nextViewId: 'D', ...PAIR }, true],
    [shouldResetDraftHydrationLatch, { previousViewId: 'F', nextViewId: 'D', ...PAIR }, false],
    [shouldResetDiscardHadContentLatch, { previousConversation: { id: 'F' }, nextConversationId: 'D' }, true],
    [shouldResetDiscardHadContentLatch, { previousConversation: { id: 'F' }, nextConversationId: 'D', ...PAIR }, false],
    [
      shouldResetDiscardHadContentLatch,
      { previousConversation: { id: 'F', metadata: { pendingCreate: true } }, nextConversationId: 'D' },
      false,
    ],
  ])('%o of %j is %s', (rule: (input: object) => boolean, input, expected) => expect(rule(input)).toBe(expected));
});

describe('the hydration gate', () => {
  beforeEach(() => resetDraftComposerHydrationGateForTests());

  test.each([
    ['D', 'done', '', [true, true]],
    ['other', 'done', 'hi', [true, false]],
    ['D', 'loading_draft', 'hi', [true, true]],
    ['D', 'idle', 'hi', [false, false]],
  ] as const)('at %s, %s, a draft of %j defers [parking, discarding]: %j', (conversationId, phase, text, expected) => {
    syncDraftComposerHydrationGate({ conversationId, phase }, BLOCKED_STORE);
    const conversation = chat('D', { metadata: { is_draft: true }, draft: { prompt_text: text } });
    const rules = [shouldDeferDraftPersistenceForHydration, shouldDeferDiscardParkedDraftForHydration];
    expect(rules.map((rule) => rule({ conversation }, BLOCKED_STORE))).toEqual(expected);
  });

  test('outlives a reload in a session store, and ignores a record that is not valid', () => {
    const store = sessionStore();
    const gate = { conversationId: 'D', phase: 'done' } as const;
    syncDraftComposerHydrationGate(gate, store);
    resetDraftComposerHydrationGateForTests();
    expect(getDraftComposerHydrationGateForTests(store)).toEqual(gate);
    store.setItem('quorvel.draftComposerHydrationGate', '{"conversationId":"X","phase":"later"}');
    expect(getDraftComposerHydrationGateForTests(store)).toEqual(gate);
  });
});

test('marking two equal ids clears the continuation', () => {
  markComposeSessionContinuation('F', 'D');
  expect(isComposeSessionContinuation('F', 'D')).toBe(true);
  markComposeSessionContinuation('D', 'D');
  expect(isComposeSessionContinuation('F', 'D')).toBe(false);
});

test('an empty shell keeps the settings and loses the draft and the turn', () => {
  const draft = chat('D', {
    folderId: 'work',
    draft: {},
    isStreaming: true,
    metadata: { is_draft: true, agentId: 'a' },
  });
  const shell = toEmptyComposeShellFromConversation(draft, 'new');
  expect(shell).toMatchObject({ id: 'new', title: 'New Conversation', folderId: 'work', saved: false });
  expect([shell.metadata, 'draft' in shell, 'isStreaming' in shell]).toEqual([{ agentId: 'a' }, false, false]);
  expect(draft.isStreaming).toBe(true);
});

test('empty slots count as uploads under way', () => {
  const input = {
    composerPlainText: ' ',
    mentionPlainText: ' hi ',
    fileContents: [null, { metadata: {} }],
    pendingFileCount: 3,
  };
  expect(resolveComposerSurfaceDraftState(input)).toMatchObject({
    plainText: 'hi',
    pendingUploadCount: 2,
    attachedFileCount: 4,
  });
});
