import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { useChatStreaming } from '@/chat/turn/useChatStreaming';
import { useAppStore } from '@/state/useAppStore';
import { stubEndpoints } from '@/testing/stubEndpoints';
import { useOpenChat } from './useOpenChat';

test('a new chat takes the default model, an unreadable one none, and neither typing nor a stream draws the screen', async () => {
  stubEndpoints({
    'GET /api/storage?type=settings': () => ({}),
    'GET /api/config/public': () => ({ defaultModel: 'grok-4.5' }),
    'GET /api/models': () => [{ id: 'first' }, { id: 'grok-4.5' }],
  });
  const draw = vi.fn(useOpenChat);
  const { result } = renderHook(draw, {
    wrapper: ({ children }) => <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>,
  });
  expect(result.current.displayedModel).toBeUndefined();
  await waitFor(() => expect(result.current.displayedModel?.id).toBe('grok-4.5'));

  act(() => useAppStore.setState({ activeConversationId: 'a' }));
  await waitFor(() => expect(result.current.loadError).not.toBeNull());
  expect(result.current.displayedModel).toBeUndefined();
  act(() => useChatStreaming.setState({ isStreaming: true, streamingConversationId: 'a' }));
  expect(result.current.isStreaming).toBe(true);
  draw.mockClear();
  act(() => useChatStreaming.setState({ streamedText: 'Word', streamStatus: 'streaming' }));
  act(() => useAppStore.setState({ draftMessage: 'k' }));
  expect(draw).not.toHaveBeenCalled();
});
