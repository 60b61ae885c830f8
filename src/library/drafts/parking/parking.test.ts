import { beforeEach, describe, expect, test } from 'vitest';
import { chat, idsOf, pin } from '@/core/conversations/conversation.fixtures';
import type { Conversation } from '@/core/conversations/types';
import { DAY_MS } from '@/core/time/units';
import { syncDraftComposerHydrationGate } from '@/library/drafts/compose/hydrationGate';
import { planBulkConversationDeletion, planConversationDeletion } from './deletionPlans';
import {
  nextGeneratingDraftTitle,
  resolveDraftToDiscardOnEmptyComposer,
  shouldContinueEagerMaterializePendingCreateRetry,
} from './draftDiscovery';
import { buildComposerSnapshot, serializeDraftSnapshot } from './draftSnapshots';
import {
  applyParkedDraftToConversations,
  resolveDraftTarget,
  resolvePersistedTargetForVirtualSend,
  shouldSwitchSelectionOnMaterialize,
} from './draftTargets';
import { findExplicitParkCachedDraft, resolveMaterializeDedupeKey, shouldPersistComposerDraft } from './parkDecision';
import {
  bindDraftDeleteSuppressionRef,
  clearConversationCreateInFlight,
  markConversationCreateInFlight,
} from './parkingHolds';
import { findFirstStaleDraft, getDraftAgeDays, isDraftStale } from './staleDrafts';

const draftOf = (id: string, draft: object = { prompt_text: 'hi' }) =>
  chat(id, { metadata: { is_draft: true }, draft });
const surface = chat('F', { saved: false });
const draft = draftOf('D');
const written = chat('W', { messages: [{ role: 'user', content: 'hi' }] });
const FROM = { inPlaceMaterializeFromId: 'F' };
const PAIR = { ...FROM, inPlaceMaterializedDraftId: 'D' };

describe('the target of a park', () => {
  test.each<[string, Conversation | null, object, object]>([
    ['no conversation', null, {}, { action: 'none' }],
    ['a draft', draft, {}, { action: 'update', conversation: draft }],
    ['a chat with messages', written, {}, { action: 'none' }],
    ['an unsaved surface', surface, {}, { action: 'create', conversation: surface }],
    ['one whose draft is being created', surface, FROM, { action: 'none' }],
    ['one whose draft is listed', surface, { ...PAIR, conversations: [draft] }, { conversation: draft }],
    ['one whose draft is not listed yet', surface, PAIR, { action: 'update', conversation: { id: 'D', saved: true } }],
    ['an empty stored chat', chat('F'), FROM, { action: 'create' }],
  ])('%s', (_name, conversation, context, target) => {
    expect(resolveDraftTarget(conversation, {}, context)).toMatchObject(target);
  });

  test('an unsaved surface gives way to its draft in the list, stays selected, and sends there', () => {
    const target = resolveDraftTarget(surface);
    const list = applyParkedDraftToConversations(target, [written, surface], draft, 'F');
    expect(idsOf(list)).toEqual(['D', 'W']);
    expect(shouldSwitchSelectionOnMaterialize(target, surface, 'D')).toBe(false);
    expect(shouldSwitchSelectionOnMaterialize(target, chat('F'), 'D')).toBe(true);
    expect(resolvePersistedTargetForVirtualSend(surface, list, 'F', 'D')).toBe(draft);
  });
});

describe('the decision to park', () => {
  beforeEach(() => {
    clearConversationCreateInFlight();
    syncDraftComposerHydrationGate({ conversationId: 'D', phase: 'done' });
  });

  test.each<[Conversation | null, string, object, string | undefined]>([
    [null, 'hi', {}, 'no_conversation'],
    [written, 'hi', {}, 'has_messages'],
    [chat('P', { metadata: { pendingCreate: true } }), 'hi', { explicitPark: true }, 'pending_create'],
    [draftOf('D', {}), 'hi', { force: true }, 'hydration_pending'],
    [draftOf('D', {}), 'hi', { explicitPark: true }, undefined],
    [draft, ' ', {}, 'empty_composer'],
    [draft, 'hi', {}, 'matches_stored'],
    [draft, 'hi', { force: true }, undefined],
    [draft, 'hi there', {}, undefined],
  ])('case %#', (conversation, promptText, options, reason) => {
    const decision = shouldPersistComposerDraft(conversation, buildComposerSnapshot({ promptText }), options);
    expect(decision).toEqual({ persist: reason === undefined, reason });
  });

  test("a creation in flight holds the park back, and another creation's end doesn't release it", () => {
    markConversationCreateInFlight('F');
    clearConversationCreateInFlight('other');
    expect(shouldPersistComposerDraft(surface, { promptText: 'hi' })).toMatchObject({ reason: 'pending_create' });
  });

  test('the order of files and uploads plays no part in a snapshot', () => {
    const [a, b] = [{ file_id: 'a', metadata: {} }, { metadata: { source: 'b' } }];
    expect(serializeDraftSnapshot({ fileContents: [a, b], pendingUploadFileNames: ['y', '', 'x'] })).toBe(
      serializeDraftSnapshot({ fileContents: [b, a], pendingUploadFileNames: ['x', 'y'] }),
    );
  });

  test('the same content finds its earlier draft, until that is deleted', () => {
    const deleted = { current: new Set<string>() };
    bindDraftDeleteSuppressionRef(deleted);
    const { key } = resolveMaterializeDedupeKey(resolveDraftTarget(draft), surface, { promptText: 'hi' });
    const context = { lastMaterializedDraftId: 'D', lastMaterializedSnapshotKey: key, conversations: [draft] };
    expect(findExplicitParkCachedDraft({ promptText: 'hi' }, context)).toBe(draft);
    expect(findExplicitParkCachedDraft({ promptText: 'ho' }, context)).toBeNull();
    deleted.current.add('D');
    expect(findExplicitParkCachedDraft({ promptText: 'hi' }, context)).toBeNull();
  });
});

test.each([
  [{ selectedConversation: draft }, draft],
  [{ selectedConversation: surface, conversations: [draft], ...PAIR }, draft],
  [{ selectedConversation: chat('D'), conversations: [draft], lastMaterializedDraftId: 'D' }, draft],
  [{ selectedConversation: surface, conversations: [chat('D')], ...PAIR }, null],
  [{ selectedConversation: chat('other'), conversations: [draft], ...PAIR }, null],
])('the draft to discard, case %#', (input, expected) => {
  expect(resolveDraftToDiscardOnEmptyComposer(input)).toBe(expected);
});

test.each([
  [surface, [surface], true],
  [chat('renamed'), [], true],
  [chat('other'), [surface], false],
  [written, [], false],
  [null, [], false],
])('a retry goes on only for the same surface, case %#', (live, conversations, goesOn) => {
  const input = { live, conversations, scheduleForConversationId: 'F' };
  expect(shouldContinueEagerMaterializePendingCreateRetry(input)).toBe(goesOn);
});

test('a generating title takes the next free number', () => {
  const titles = ['Generating #2', ' Generating #10 ', 'Generating #99a', undefined].map((title) => ({ title }));
  expect([titles, []].map(nextGeneratingDraftTitle)).toEqual(['Generating #11', 'Generating #1']);
});

describe('stale drafts', () => {
  const touched = Date.parse(draft.last_modified_timestamp);

  test.each([
    [draft, 7 * DAY_MS, 7, false],
    [draft, 7 * DAY_MS + 1, 7, true],
    [draft, -DAY_MS, 0, false],
    [draftOf('D', { updated_at: 'some day' }), 9 * DAY_MS, 0, false],
  ])('case %#', (conversation, elapsed, days, isStale) => {
    const now = touched + elapsed;
    expect([getDraftAgeDays(conversation, now), isDraftStale(conversation, 7, now)]).toEqual([days, isStale]);
  });

  test('the selected and the excluded ones are passed over', () => {
    const options = { now: touched + 8 * DAY_MS, selectedConversationId: 'A', excludeIds: ['B'] };
    expect(findFirstStaleDraft([written, draftOf('A'), draftOf('B'), draft], options)).toBe(draft);
  });
});

describe('deletion plans', () => {
  const conversations = [surface, draft, written];
  const surroundings = {
    inPlaceMaterializePair: { fromId: 'F', draftId: 'D' },
    selectedConversationId: 'F',
    pinnedItems: [pin('D', 3), pin('D', 5, 'team-member')],
  };

  test('both sides of a pair go, but only the stored one at the server', () => {
    expect(planConversationDeletion({ ...surroundings, conversations, conversation: draft })).toEqual({
      targetIds: ['D', 'F'],
      targetIdSet: new Set(['D', 'F']),
      updatedConversations: [written],
      persistedIdsToDelete: ['D'],
      affectsActiveConversation: true,
      nextPinnedItems: [pin('D', 0, 'team-member')],
      pinnedItemsChanged: true,
    });
  });

  test.each([
    [[written], { targetIds: ['W'], affectsActiveConversation: false, pinnedItemsChanged: false }],
    [conversations, { targetIds: ['F', 'D', 'W'], persistedIdsToDelete: ['D', 'W'], updatedConversations: [] }],
  ])('several at once, case %#', (conversationsToDelete, plan) => {
    const input = { ...surroundings, allConversations: conversations, conversationsToDelete };
    expect(planBulkConversationDeletion(input)).toMatchObject(plan);
  });
});
