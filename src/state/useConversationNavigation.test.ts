import { beforeEach, describe, expect, test, vi } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { conversationQuery, conversationsQuery } from '@/api/sharedQueries';
import { createConversationShell } from '@/api/storage/conversations';
import { fakeAnnouncer } from '@/platform/announcer/announcer.fake';
import { fakeKeyValueStore } from '@/platform/keyValueStore/keyValueStore.fake';
import { signedInPortal } from '@/testing/signedInPortal';
import { forgetMissedFailures, useMissedFailures } from '@/ui/missedFailures';
import { loadComposerDraft, saveComposerDraft } from './drafts/composerDrafts';
import { openDraft } from './drafts/openDraft';
import { useAppStore } from './useAppStore';
import { useConversationNavigation as navigation } from './useConversationNavigation';

vi.mock('expo-router', () => ({ router: { navigate: () => undefined } }));

const { openConversation, openNewChat } = navigation();
const READ = { method: 'GET', path: '/api/storage?type=dialog' };

/** Opens a chat and types `text` into its composer. */
function show(id: string | null, text = ''): Promise<void> {
  useAppStore.setState({ activeConversationId: id, draftMessage: '' });
  const read = () => ({ text: useAppStore.getState().draftMessage, mentions: [], fileContents: [] });
  const opened = openDraft(id ?? '__draft__', {
    read,
    fill: (draft) => useAppStore.setState({ draftMessage: draft.text }),
  });
  return opened.then(() => useAppStore.setState({ draftMessage: text }));
}

beforeEach(() => show(null));

describe('opening a conversation', () => {
  test('keeps the text being left, and reads a cached copy again', async () => {
    const { control } = await signedInPortal({ seed: 'empty' });
    const id = control.addConversation({ title: 'A' });
    await queryClient.fetchQuery(conversationQuery(id));
    await show(null, ' half a thought ');
    await openConversation(id);

    expect(useAppStore.getState().activeConversationId).toBe(id);
    expect(JSON.parse(fakeKeyValueStore.entries.get('mobile.chatinput.draft.__draft__') ?? '')).toMatchObject({
      plainText: ' half a thought ',
    });
    await vi.waitFor(() => expect(control.requests(READ)).toHaveLength(2));
  });

  test('is announced once by its name, which may have to be read, and no more when it was left meanwhile', async () => {
    const { control } = await signedInPortal({ seed: 'empty' });
    const listed = control.addConversation({ title: 'Listed' });
    await queryClient.fetchQuery(conversationsQuery);
    const [read, unnamed, left] = control.addConversations([
      { title: 'Read' },
      { title: 'New Conversation' },
      { title: 'Left' },
    ]);
    const announced = (names: string[]) => vi.waitFor(() => expect(fakeAnnouncer.announced).toEqual(names));
    await openConversation(listed);
    expect(fakeAnnouncer.announced).toEqual(['Listed']);
    await openConversation(read!);
    await announced(['Listed', 'Read']);
    await openConversation(unnamed!);
    await announced(['Listed', 'Read', 'Chat']);
    await openConversation(left!);
    await openNewChat();
    await vi.waitFor(() => expect(queryClient.isFetching()).toBe(0));
    expect(fakeAnnouncer.announced).toEqual(['Listed', 'Read', 'Chat', 'New chat']);
  });

  test('removes a text that was erased, but not one that was never shown', async () => {
    await signedInPortal({ seed: 'empty' });
    await Promise.all([saveComposerDraft('a', 'erased'), saveComposerDraft('b', 'not loaded')]);
    await show('a', '  ');
    await openConversation('b');
    await openConversation('c');
    expect([await loadComposerDraft('a'), await loadComposerDraft('b')]).toEqual(['', 'not loaded']);
  });

  test("does not switch when the text can't be saved", async () => {
    await show('a', 'precious');
    fakeKeyValueStore.before = () => Promise.reject(new Error('Disk full'));
    await expect(openConversation('b')).rejects.toThrow("can't be kept on this device");
    await expect(openNewChat()).rejects.toThrow("can't be kept on this device");
    expect(useAppStore.getState().activeConversationId).toBe('a');
  });

  test('does not switch when the device is full, which a notice says once', async () => {
    fakeKeyValueStore.before = (operation) => {
      if (operation === 'set') throw new Error('Disk full');
    };
    for (const notices of [1, 0]) {
      await show('full', `long, with ${notices}`);
      await expect(openConversation('b')).rejects.toThrow("can't be kept on this device");
      expect(useMissedFailures.getState().failures).toHaveLength(notices);
      forgetMissedFailures();
    }
  });
});

describe('opening a new chat', () => {
  async function setUpShell() {
    const { control } = await signedInPortal({ seed: 'empty' });
    const { id } = await createConversationShell();
    await queryClient.fetchQuery(conversationQuery(id));
    await queryClient.fetchQuery(conversationsQuery);
    const listed = () => queryClient.getQueryData(conversationsQuery.queryKey)?.map((row) => row.id);
    const deleted = () => vi.waitFor(() => expect(control.readConversation(id)).toBeUndefined());
    return { control, id, listed, deleted };
  }

  test('deletes only what is known to be an empty shell, and lets go of the picked model', async () => {
    const { control, listed, deleted } = await setUpShell();
    const cached = control.addConversations([
      { title: 'Named', messages: [] },
      { title: 'New Conversation' },
      { title: 'New Conversation', messages: [], metadata: { is_draft: true } },
    ]);
    const neverRead = control.addConversation({ title: 'New Conversation', messages: [] });
    await Promise.all(cached.map((id) => queryClient.fetchQuery(conversationQuery(id))));
    await queryClient.fetchQuery({ ...conversationsQuery, staleTime: 0 });
    useAppStore.getState().setPickedModelId('chosen-before');

    await openNewChat();
    expect(new Set(listed())).toEqual(new Set([...cached, neverRead]));
    expect(useAppStore.getState().pickedModelId).toBe('');
    await deleted();
  });

  test.each(['was written in elsewhere', "can't be read"])('keeps a shell that %s', async (reason) => {
    const { control, id } = await setUpShell();
    if (reason === "can't be read") control.addFault({ ...READ, status: 500 });
    else control.addConversation({ id, title: 'New Conversation' });

    await openNewChat();
    await vi.waitFor(() => expect(queryClient.getQueryState(conversationsQuery.queryKey)?.isInvalidated).toBe(true));
    expect(control.requests({ method: 'DELETE' })).toEqual([]);
  });

  test("takes the open shell's text along, also when the index does not list it yet", async () => {
    const { id, deleted } = await setUpShell();
    queryClient.setQueryData(conversationsQuery.queryKey, []);
    await show(id, 'typed here');
    await openNewChat();
    expect(await loadComposerDraft('__draft__')).toBe('typed here');
    await deleted();
  });

  test('keeps the shell with its text when the new chat has one of its own', async () => {
    const { id, listed } = await setUpShell();
    await saveComposerDraft('__draft__', 'older');
    await show(id, 'typed here');
    await openNewChat();
    expect(listed()).toEqual([id]);
    expect([await loadComposerDraft(id), await loadComposerDraft('__draft__')]).toEqual(['typed here', 'older']);
  });
});
