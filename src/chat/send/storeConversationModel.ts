import { patchConversationModel } from '@/api/storage/conversations';
import type { ModelEntry } from '@/core/models/types';
import { logWarning } from '@/platform/log';

export function storeConversationModel(conversationId: string, { id, name }: ModelEntry): void {
  patchConversationModel(conversationId, { id, name }).catch((error: unknown) =>
    logWarning('ChatScreen', 'Failed to PATCH model selection', error),
  );
}
