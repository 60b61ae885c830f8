import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { conversationQuery } from '@/api/sharedQueries';
import { saveChatListSortPreference } from '@/chat-list/chatListPreferences';
import { formatDate } from '@/core/time/formatDate';
import { useAppStore } from '@/state/useAppStore';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { signedInPortal } from '@/testing/signedInPortal';
import { SidebarChatsSection } from './SidebarChatsSection';

vi.mock('@/core/time/formatDate', { spy: true });
vi.mock('expo-router/drawer', () => ({ default: { useDrawerStatus: () => 'open' } }));
// Nothing is laid out or scrolled here, so all batches are shown from the start. The browser tests cover them.
vi.mock('./useSidebarBatches', () => ({
  useSidebarBatches: () => ({ visibleCount: 175, listHandlers: {} }),
}));

queryClient.setDefaultOptions({ queries: { ...queryClient.getDefaultOptions().queries, retry: false } });
beforeEach(() => useAppStore.getState().setActiveConversationId(null));
afterEach(() => waitFor(() => expect(queryClient.isFetching()).toBe(0)));

const INDEX = { method: 'GET', path: '/api/storage?type=index' };
const SETTINGS = '/api/storage?type=settings';

async function portalWith(...titles: string[]) {
  const { control } = await signedInPortal({ seed: 'empty' });
  const ids = control.addConversations(titles.map((title, minutesAgo) => ({ title, minutesAgo })));
  return { control, ids };
}

const show = () =>
  renderWithProviders(<SidebarChatsSection onSelectConversation={async () => {}} onSeeMore={() => {}} />, {
    queryClient,
  });
const open = (id: string | undefined) => act(() => useAppStore.getState().setActiveConversationId(id ?? null));

function expectTitles(titles: string[]) {
  const rows = () => within(screen.getByTestId('sidebar-chats')).queryAllByRole('button', { hidden: true });
  return waitFor(() => expect(rows().map((row) => row.firstChild?.textContent)).toEqual(titles));
}

async function choose(title: string, item: string) {
  fireEvent.contextMenu(await screen.findByText(title));
  fireEvent.click(await screen.findByRole('menuitem', { name: item }));
}

test('an index that cannot be read is not shown as an empty one', async () => {
  const { control } = await portalWith();
  control.addFault({ ...INDEX, status: 500, body: { error: 'Storage is busy' }, times: 1 });
  show();

  expect((await screen.findByRole('alert')).textContent).toBe('Storage is busy');
  expect(screen.queryByText('No chats yet')).toBeNull();

  fireEvent.click(screen.getByRole('button', { name: /again|Retry/ }));
  await screen.findByText('No chats yet');
  expect(screen.queryByRole('alert')).toBeNull();
});

test('chats without a name are listed once they were used', async () => {
  const { control } = await portalWith('New Conversation', 'Older');
  control.addConversation({ title: 'Neue Konversation', messages: [] });
  show();
  await expectTitles(['New Conversation', 'Older']);
});

test('a new chat that is left before the index has its name stays listed', async () => {
  const { control, ids } = await portalWith('New Conversation', 'Older');
  // Its messages aren't in the index yet either.
  const rows = control
    .listConversations()
    .map(({ id, title, last_modified_timestamp }) => ({ id, title, last_modified_timestamp }));
  control.addFault({ ...INDEX, body: { conversations: rows } });
  show();
  await expectTitles(['Older']);

  open(ids[0]);
  await expectTitles(['New Conversation', 'Older']);
  open(ids[1]);
  await screen.findByRole('button', { name: /^Older/, current: true });
  await expectTitles(['New Conversation', 'Older']);
});

test("the index's title shows when the open chat's copy still has the placeholder", async () => {
  const { ids } = await portalWith('Named by the portal');
  const query = conversationQuery(ids[0] ?? '');
  queryClient.setQueryData(query.queryKey, { ...(await queryClient.fetchQuery(query)), title: 'New Conversation' });
  open(ids[0]);
  show();
  await expectTitles(['Named by the portal']);
});

test('a pin needs no cached settings, and saves nothing when they cannot be read', async () => {
  const { control } = await portalWith('First', 'Second');
  control.addFault({ method: 'GET', path: SETTINGS, status: 500, body: { error: 'Busy', details: 'Later' }, times: 2 });
  show();

  await choose('Second', 'Pin to sidebar');
  expect((await screen.findByRole('alert')).textContent).toBe('Later');
  expect(control.requests({ method: 'POST', path: SETTINGS })).toEqual([]);

  await choose('Second', 'Pin to sidebar');
  await expectTitles(['Second', 'First']);
  expect(control.readSettings().dialogFolders).toHaveLength(4);
});

test('two quick pins are both kept, lead whatever the stored order, and hold up no rename', async () => {
  const { control } = await portalWith('D', 'C', 'B', 'A');
  await saveChatListSortPreference('chats', 'name-asc');
  control.addFault({ method: 'POST', path: SETTINGS, delayMs: 200, times: 1 });
  show();

  await choose('D', 'Pin to sidebar');
  await choose('C', 'Pin to sidebar');
  await choose('B', 'Rename chat');
  expect(await screen.findByRole('textbox', { name: 'Chat title' })).toHaveProperty('readOnly', false);
  await expectTitles(['D', 'C', 'A', 'B']);
});

test('renaming and deleting the open chat show even when the reload after them fails', async () => {
  const { control, ids } = await portalWith('Open', 'Other');
  open(ids[0]);
  show();
  await expectTitles(['Open', 'Other']);
  control.addFault({ ...INDEX, status: 500 });

  await choose('Open', 'Rename chat');
  const field = await screen.findByRole('textbox', { name: 'Chat title' });
  for (const value of ['  ', ' Renamed ']) {
    fireEvent.input(field, { target: { value } });
    fireEvent.keyDown(field, { key: 'Enter' });
    fireEvent.keyUp(field, { key: 'Enter' });
  }
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  await expectTitles(['Renamed', 'Other']);
  expect(control.requests({ method: 'PATCH' }).map(({ body }) => body)).toEqual([{ title: 'Renamed' }]);

  await choose('Renamed', 'Delete chat');
  fireEvent.click(await screen.findByRole('button', { name: 'Delete chat' }));
  await expectTitles(['Other']);
  expect(useAppStore.getState().activeConversationId).toBeNull();
  expect(screen.queryByRole('alert')).toBeNull();
});

test('switching chats renders only the two rows that change, of 175', async () => {
  const { ids } = await portalWith(...Array.from({ length: 175 }, (_, index) => `Topic ${index}`));
  show();
  await waitFor(() => expect(screen.getAllByText(/^Topic/)).toHaveLength(175));
  const openAndLoad = async (id: string | undefined) => {
    open(id);
    await act(() => queryClient.fetchQuery(conversationQuery(id ?? '')));
    await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  };
  await openAndLoad(ids[0]);

  // Each row formats its own time when it renders, so the distinct times count the rows.
  vi.mocked(formatDate).mockClear();
  await openAndLoad(ids[1]);
  expect(new Set(vi.mocked(formatDate).mock.calls.map(([time]) => time)).size).toBe(2);
});
