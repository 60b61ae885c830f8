import { patchConversationModel } from '@/api/storage/conversations';
import type { ModelEntry } from '@/core/models/types';
import { logWarning } from '@/platform/log';

export function storeConversationModel(conversationId: string, { id, name }: ModelEntry, logTag = 'ChatScreen'): void {
  patchConversationModel(conversationId, { id, name }).catch((error: unknown) =>
    logWarning(logTag, 'Failed to PATCH model selection', error),
  );
}
