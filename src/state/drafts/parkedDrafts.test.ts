import { describe, expect, test, vi } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { conversationQuery } from '@/api/sharedQueries';
import { deleteConversation, fetchConversation, patchConversation } from '@/api/storage/conversations';
import type { MentionItem } from '@/core/mentions/types';
import { loadComposerDraft, saveComposerDraft } from './composerDrafts';
import { signedInPortal, signInAt } from '@/testing/signedInPortal';
import { SECOND_USER } from '../../../portal/seed/accounts.ts';
import { clearParkedDraftState, parkExistingDraftConversation, parkNewChatComposerDraft } from './parkedDrafts';
import { loadParkedNewChatDraftId, saveParkedNewChatDraftId } from './parkedNewChatDraftId';
import { openParkedDraft, recallNewChatDraft } from './restoreParkedDraft';

const PATCH = { method: 'PATCH', path: '/api/storage?type=dialog' };
const SLOW_PATCH = { ...PATCH, delayMs: 150, times: 1 };
const file = { file_id: 'f', metadata: { source: 'a.pdf' } };
const mention = { id: 'm', namespace: 'chats', title: 'Trip', icon: '', data: {}, addedAt: '' } as MentionItem;

const typed = (text: string) => ({ text, mentions: [], fileContents: [] });
const withExtras = (text: string) => ({ text, mentions: [mention], fileContents: [file] });

/** The new chat has been parked once, with the text "one". */
async function setUp() {
  const portal = await signedInPortal({ seed: 'empty' });
  const { control } = portal;
  const id = await parkNewChatComposerDraft(typed('one'));
  const draft = await queryClient.fetchQuery(conversationQuery(id));
  const titles = (email?: string) => control.listConversations(email).map(({ title }) => title);
  return { portal, control, id, draft, titles };
}

describe('the new chat', () => {
  test('parks that overlap make one draft, and the last one wins over a slow one', async () => {
    const { control } = await signedInPortal({ seed: 'empty' });
    control.addFault(SLOW_PATCH);
    await Promise.all(['one', 'two', 'three'].map((text) => parkNewChatComposerDraft(typed(text))));
    expect(control.listConversations()).toMatchObject([
      { title: 'three', metadata: { is_draft: true }, draft: { prompt_text: 'three' } },
    ]);
  });

  test('a draft that was deleted is created again; any other failure keeps the id', async () => {
    const { control, id, titles } = await setUp();
    control.addFault({ ...PATCH, status: 500, times: 1 });
    await expect(parkNewChatComposerDraft(typed('two'))).rejects.toThrow();
    expect(await loadParkedNewChatDraftId()).toBe(id);

    await deleteConversation(id);
    const newId = await parkNewChatComposerDraft(typed('three'));
    expect(titles()).toEqual(['three']);
    expect(await loadParkedNewChatDraftId()).toBe(newId);
  });

  test('a send during a slow park leaves an ordinary conversation and no remembered id', async () => {
    const { control, id } = await setUp();
    control.addFault(SLOW_PATCH);
    const park = parkNewChatComposerDraft(typed('two'));
    await vi.waitFor(() => expect(control.requests(PATCH)).toHaveLength(1), { interval: 5 });
    await Promise.all([saveParkedNewChatDraftId(null), clearParkedDraftState(id), park]);

    expect(control.readConversation(id)?.metadata).toMatchObject({ is_draft: false });
    expect(await loadParkedNewChatDraftId()).toBeNull();
  });

  test("a waiting park never reaches the next person's account", async () => {
    const { portal, control, titles } = await setUp();
    control.addFault(SLOW_PATCH);
    const parks = Promise.allSettled(['two', 'secret'].map((text) => parkNewChatComposerDraft(typed(text))));
    await vi.waitFor(() => expect(control.requests(PATCH)).toHaveLength(1), { interval: 5 });
    await signInAt(portal, SECOND_USER.email);
    await saveParkedNewChatDraftId(null);
    await parks;
    expect(titles(SECOND_USER.email)).toEqual([]);
  });

  test('coming back waits for the park and brings mentions and files, until the draft is none any more', async () => {
    const { control } = await signedInPortal({ seed: 'empty' });
    control.addFault({ ...SLOW_PATCH, method: 'POST' });
    const park = parkNewChatComposerDraft(withExtras('one'));
    expect(await recallNewChatDraft()).toEqual(withExtras('one'));

    await patchConversation(await park, { metadata: { is_draft: false } });
    expect(await recallNewChatDraft()).toBeNull();
    expect(await loadParkedNewChatDraftId()).toBeNull();
  });

  test('tapping its draft in the list shows what is just being parked, and lets go of it', async () => {
    const { control, draft, titles } = await setUp();
    control.addFault(SLOW_PATCH);
    await saveComposerDraft('__draft__', ' two ');
    const park = parkNewChatComposerDraft(withExtras('two'));
    expect(await openParkedDraft(draft)).toEqual(withExtras('two'));

    await park;
    expect(titles()).toEqual(['@Trip two']);
    expect(await loadParkedNewChatDraftId()).toBeNull();
    expect(await loadComposerDraft('__draft__')).toBe('');
  });

  test('opening its draft keeps a text that was never parked', async () => {
    const { draft } = await setUp();
    await saveComposerDraft('__draft__', 'one and more');
    expect((await openParkedDraft(draft)).text).toBe('one');
    expect(await loadComposerDraft('__draft__')).toBe('one and more');
  });
});

describe('an open draft', () => {
  async function setUpOpened() {
    const opened = await setUp();
    await openParkedDraft(opened.draft);
    return opened;
  }

  test('is updated in order, and in the cache at once', async () => {
    const { control, id, draft, titles } = await setUpOpened();
    control.addFault(SLOW_PATCH);
    await saveComposerDraft(id, 'three\n');
    const parks = ['two', 'three'].map((text) => parkExistingDraftConversation(draft, typed(text)));
    expect(queryClient.getQueryData(conversationQuery(id).queryKey)).toMatchObject({
      title: 'three',
      draft: { prompt_text: 'three' },
    });

    await Promise.all(parks);
    expect(titles()).toEqual(['three']);
    expect(await loadComposerDraft(id)).toBe('');
  });

  test("after a failed park reopens with its newest files and the device's text", async () => {
    const { control, id, draft } = await setUpOpened();
    control.addFault({ ...PATCH, status: 500 });
    await saveComposerDraft(id, 'two and more');
    await expect(parkExistingDraftConversation(draft, withExtras('two'))).rejects.toThrow();
    expect(await openParkedDraft(await fetchConversation(id))).toEqual(withExtras('two and more'));
  });

  test('shows what another device parked later', async () => {
    const { id, draft } = await setUpOpened();
    await parkExistingDraftConversation(draft, typed('two'));
    await patchConversation(id, {
      draft: { prompt_text: 'elsewhere', updated_at: new Date(Date.now() + 1000).toISOString() },
    });
    expect(await openParkedDraft(await fetchConversation(id))).toEqual(typed('elsewhere'));
  });

  test('stays deleted', async () => {
    const { id, draft, titles } = await setUpOpened();
    await deleteConversation(id);
    await expect(parkExistingDraftConversation(draft, typed('two'))).rejects.toMatchObject({ status: 404 });
    expect(titles()).toEqual([]);
  });
});
