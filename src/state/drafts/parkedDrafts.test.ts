import { describe, expect, test, vi } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { conversationQuery } from '@/api/sharedQueries';
import { deleteConversation, patchConversation } from '@/api/storage/conversations';
import type { DeviceDraft } from '@/core/drafts/newestDraft';
import type { MentionItem } from '@/core/mentions/types';
import { signedInPortal, signInAt } from '@/testing/signedInPortal';
import { SECOND_USER } from '../../../portal/seed/accounts.ts';
import { COMPOSER_DRAFT_NEW_CHAT_KEY as NEW_CHAT, withDrafts } from './composerDrafts';
import { openNewChatDraft, setAsideNewChatDraft, takeNewChatDraft } from './newChatDraft';
import { clearParkedDraftState, parkDraft, readNewChatDraft } from './parkedDrafts';
import { loadParkedNewChatDraftId } from './parkedNewChatDraftId';

const PATCH = { method: 'PATCH', path: '/api/storage?type=dialog' };
const SLOW_PATCH = { ...PATCH, delayMs: 150, times: 1 };
const file = { file_id: 'f', metadata: { source: 'a.pdf' } };
const mention = { id: 'm', namespace: 'chats', title: 'Trip', icon: '', data: {}, addedAt: '' } as MentionItem;

const draftOf = (key: string) => withDrafts(({ read }) => read(key));
const textOf = async (key: string) => (await draftOf(key)).text;
const change = (key: string, fields: Partial<DeviceDraft>) =>
  withDrafts(async ({ read, write }) => write(key, { ...(await read(key)), ...fields }));

async function park(key: string, text: string): Promise<void> {
  await change(key, { text });
  await parkDraft(key);
}

const writeElsewhere = (id: string, text: string) =>
  patchConversation(id, { draft: { prompt_text: text, updated_at: `elsewhere: ${text}` } });

/** The new chat has been parked once, with the text "one". */
async function setUp() {
  const portal = await signedInPortal({ seed: 'empty' });
  const { control } = portal;
  await park(NEW_CHAT, 'one');
  const id = (await loadParkedNewChatDraftId())!;
  const titles = (email?: string) => control.listConversations(email).map(({ title }) => title);
  return { portal, control, id, titles };
}

describe('the new chat', () => {
  test('parks that overlap make one draft, and the last one wins over a slow one', async () => {
    const { control } = await signedInPortal({ seed: 'empty' });
    control.addFault(SLOW_PATCH);
    await Promise.all(['one', 'two', 'three'].map((text) => park(NEW_CHAT, text)));
    expect(control.listConversations()).toMatchObject([
      { title: 'three', metadata: { is_draft: true }, draft: { prompt_text: 'three' } },
    ]);
  });

  test('a draft that was deleted is created again; any other failure keeps the id', async () => {
    const { control, id, titles } = await setUp();
    control.addFault({ ...PATCH, status: 500, times: 1 });
    await park(NEW_CHAT, 'two');
    expect([await loadParkedNewChatDraftId(), titles()]).toEqual([id, ['one']]);

    await deleteConversation(id);
    await park(NEW_CHAT, 'three');
    expect(titles()).toEqual(['three']);
  });

  test('a send during a slow park leaves an ordinary conversation, called after the message', async () => {
    const { control, id } = await setUp();
    control.addFault(SLOW_PATCH);
    const slowPark = park(NEW_CHAT, 'two');
    await vi.waitFor(() => expect(control.requests(PATCH)).toHaveLength(1), { interval: 5 });
    expect(await takeNewChatDraft()).toBe(id);
    await change(NEW_CHAT, { text: '' });
    await Promise.all([clearParkedDraftState(id, 'Rewritten'), slowPark, parkDraft(NEW_CHAT)]);

    expect(control.listConversations()).toMatchObject([{ id, title: 'Rewritten', metadata: { is_draft: false } }]);
    expect([await loadParkedNewChatDraftId(), await textOf(id)]).toEqual([null, '']);
  });

  test("a waiting park never reaches the next person's account", async () => {
    const { portal, control, titles } = await setUp();
    control.addFault(SLOW_PATCH);
    const parks = Promise.all(['two', 'secret'].map((text) => park(NEW_CHAT, text)));
    await vi.waitFor(() => expect(control.requests(PATCH)).toHaveLength(1), { interval: 5 });
    await signInAt(portal, SECOND_USER.email);
    await parks;
    expect(titles(SECOND_USER.email)).toEqual([]);
  });

  test('shows what another device has written in its draft, until that is sent there', async () => {
    const { id } = await setUp();
    await writeElsewhere(id, 'two');
    await readNewChatDraft();
    expect(await textOf(NEW_CHAT)).toBe('two');

    await patchConversation(id, { metadata: { is_draft: false }, draft: null });
    await readNewChatDraft();
    expect([await textOf(NEW_CHAT), await loadParkedNewChatDraftId()]).toEqual(['', null]);
  });

  test('sends no message into a draft that another device has changed', async () => {
    const { id } = await setUp();
    await writeElsewhere(id, 'two');
    expect([await takeNewChatDraft(), await loadParkedNewChatDraftId()]).toEqual([undefined, id]);
  });

  test('puts its text into the list when another one replaces it, but not when the same one comes again', async () => {
    const { id, titles } = await setUp();
    await setAsideNewChatDraft('one');
    expect([await textOf(NEW_CHAT), await textOf(id)]).toEqual(['one', '']);
    await setAsideNewChatDraft('two');
    expect([await textOf(NEW_CHAT), await textOf(id), titles()]).toEqual(['', 'one', ['one']]);
  });

  test('opening its draft takes the newest text along, with mentions and files', async () => {
    const { id, titles } = await setUp();
    await change(NEW_CHAT, { text: 'one and more', mentions: [mention], fileContents: [file] });
    await openNewChatDraft(id);
    await Promise.all([parkDraft(id), parkDraft(NEW_CHAT)]);

    expect(await draftOf(id)).toMatchObject({ text: 'one and more', mentions: [mention], fileContents: [file] });
    expect([await textOf(NEW_CHAT), await loadParkedNewChatDraftId()]).toEqual(['', null]);
    expect(titles()).toEqual(['@Trip one and more']);
  });
});

describe('an open draft', () => {
  async function setUpOpened() {
    const opened = await setUp();
    await openNewChatDraft(opened.id);
    return opened;
  }

  test('is updated in order, also in the cache', async () => {
    const { id, control, titles } = await setUpOpened();
    await queryClient.fetchQuery(conversationQuery(id));
    control.addFault(SLOW_PATCH);
    await Promise.all(['two', 'three\n'].map((text) => park(id, text)));
    expect([titles(), queryClient.getQueryData(conversationQuery(id).queryKey)]).toMatchObject([
      ['three'],
      { title: 'three', draft: { prompt_text: 'three\n' } },
    ]);
  });

  test('that could not be stored is stored a moment later', async () => {
    const { control, id, titles } = await setUpOpened();
    control.addFault({ ...PATCH, status: 500, times: 1 });
    await park(id, 'two');
    expect(titles()).toEqual(['one']);
    await vi.waitFor(() => expect(titles()).toEqual(['two']), 4000);
  });

  test('keeps what another device wrote, and its own title', async () => {
    const { control, id } = await setUpOpened();
    await patchConversation(id, { title: 'Mine' });
    await writeElsewhere(id, 'two');
    await park(id, 'one and more');
    expect(control.readConversation(id)).toMatchObject({
      title: 'Mine',
      draft: { prompt_text: 'two\n\none and more' },
    });
  });

  test('stays deleted, and the device keeps its text', async () => {
    const { id, titles } = await setUpOpened();
    await deleteConversation(id);
    await park(id, 'two');
    expect([titles(), await textOf(id)]).toEqual([[], 'two']);
  });
});
