import { expect, test } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { normalizeStoredConversation } from '@/api/storage/normalizeStoredConversation';
import { user } from '@/core/messages/messages.fixtures';
import { cacheConversation } from './conversationCache';

test('a message that is shown during a read does not pass for stored', async () => {
  cacheConversation('id', normalizeStoredConversation({ messages: [] }, 'id'));
  const reading = queryClient.fetchQuery({
    queryKey: queryKeys.conversation('id'),
    queryFn: () => new Promise<never>(() => undefined),
    staleTime: 0,
  });
  cacheConversation('id', normalizeStoredConversation({ messages: [user('Q')] }, 'id'));
  await expect(reading).rejects.toThrow('CancelledError');
});
