import type { Conversation } from '@/core/conversations/types';
import { isParkedDraftConversation } from '@/core/drafts/conversationDraftState';

export type MaterializeOperations = {
  loadParkedNewChatDraftId: () => Promise<string | null>;
  /** The caller doesn't await this. */
  saveParkedNewChatDraftId: (id: string | null) => unknown;
  fetchConversation: (id: string) => Promise<Conversation>;
  createConversationShell: () => Promise<{ id?: string }>;
  /** The caller doesn't await this. */
  clearParkedDraftState: (id: string) => unknown;
};

/** Returns the conversation for a new chat's first send: its parked draft if that is still empty, else a new shell. */
export async function materializeNewChatConversation(operations: MaterializeOperations): Promise<string> {
  const parkedId = await operations.loadParkedNewChatDraftId();
  if (parkedId) {
    operations.saveParkedNewChatDraftId(null);
    const parked = await operations.fetchConversation(parkedId).catch(() => undefined);
    if (isParkedDraftConversation(parked)) {
      operations.clearParkedDraftState(parkedId);
      return parkedId;
    }
  }

  const { id } = await operations.createConversationShell();
  if (!id) throw new Error('Server did not return a conversation id');
  return id;
}
