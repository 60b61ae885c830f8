import { act, screen } from '@testing-library/react';
import { test, vi } from 'vitest';
import { chat } from '@/core/conversations/conversation.fixtures';
import { fakeAppState } from '@/platform/appState/appState.fake';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { ConversationRelativeTime } from './ConversationRelativeTime';

test('the age moves on every minute, and when the app comes back to timers that stood still', () => {
  vi.useFakeTimers();
  const now = new Date();
  renderWithProviders(
    <ConversationRelativeTime conversation={chat('a', { last_modified_timestamp: now.toISOString() })} />,
  );
  screen.getByText('now');
  act(() => void vi.advanceTimersByTime(120_000));
  screen.getByText('2m');

  vi.setSystemTime(now.getTime() + 3 * 3_600_000);
  act(() => fakeAppState.change('active'));
  screen.getByText('3h');
});
