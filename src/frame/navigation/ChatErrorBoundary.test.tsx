import { fireEvent, screen } from '@testing-library/react';
import { beforeEach, test, vi } from 'vitest';
import { useAppStore } from '@/state/useAppStore';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { ChatErrorBoundary } from './ChatErrorBoundary';

vi.mock('expo', () => ({ reloadAppAsync: () => undefined }));
vi.mock('expo-router', () => ({ default: { router: { navigate: () => undefined } } }));

const open = (id: string | null) => useAppStore.setState({ activeConversationId: id });
let broken: (string | null)[];

function Chat() {
  const id = useAppStore((state) => state.activeConversationId);
  if (broken.includes(id)) throw new Error('A damaged message');
  return <p>Chat {id ?? 'new'}</p>;
}

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  broken = ['b'];
  open('a');
  renderWithProviders(
    <ChatErrorBoundary>
      <Chat />
    </ChatErrorBoundary>,
  );
});

test('a chat that fails leaves the others open', async () => {
  open('b');
  await screen.findByText(/could not be opened/);
  open('a');
  await screen.findByText('Chat a');
});

test.each(['b', null])('Back leads from the chat %j to a new one that works', async (id) => {
  broken = [id];
  open(id);
  const back = await screen.findByRole('button', { name: 'Back' });
  broken = ['b'];
  fireEvent.click(back);
  await screen.findByText('Chat new');
});
