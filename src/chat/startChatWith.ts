import { hasOutgoingMessage, withdrawNewChatMessage } from '@/chat/state/sendFlows';
import { chatKey } from '@/chat/state/visit';
import { setAsideNewChatDraft } from '@/state/drafts/newChatDraft';
import { updateDraft } from '@/state/drafts/openDraft';

/**
 * Opens the new chat with the text in its composer. What the user has written there becomes a draft of its own in the
 * list. If that fails, this rejects and nothing changes.
 */
export async function startChatWith(text: string, openNewChat: () => Promise<void>): Promise<void> {
  await setAsideNewChatDraft(text);
  if (hasOutgoingMessage(null)) withdrawNewChatMessage();
  // The chat screen may mount only now, and then fills its composer from here.
  await updateDraft(chatKey(null), (draft) => ({ ...draft, text }));
  await openNewChat();
}
