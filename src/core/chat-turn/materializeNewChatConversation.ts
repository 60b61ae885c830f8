import type { Conversation } from '@/core/conversations/types';
import { isParkedDraftConversation } from '@/core/drafts/conversationDraftState';

export type MaterializeOperations = {
  loadParkedNewChatDraftId: () => Promise<string | null>;
  /** Not waited for. */
  saveParkedNewChatDraftId: (id: string | null) => unknown;
  fetchConversation: (id: string) => Promise<Conversation>;
  createConversationShell: () => Promise<{ id?: string }>;
  /** Not waited for. */
  clearParkedDraftState: (id: string) => unknown;
};

/** Gives a new chat its conversation at the first send: its parked draft while that is still one, else a new shell. */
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
