import { perSession } from '@/api/session/sessionSignal';
import { hasOutgoingMessage, withdrawNewChatMessage } from '@/chat/state/sendFlows';
import { changeComposerText, currentVisit } from '@/chat/state/visit';
import { setAsideNewChatDraft } from '@/state/drafts/newChatDraft';

const waiting = perSession<{ text?: string }>(() => ({}));

/**
 * Opens the new chat and puts the text into its composer. What the user has written there becomes a draft of its own in
 * the list. If that fails, this rejects and nothing changes.
 */
export async function startChatWith(text: string, openNewChat: () => Promise<void>): Promise<void> {
  await setAsideNewChatDraft(text);
  if (hasOutgoingMessage(null)) withdrawNewChatMessage();
  waiting().text = text;
  await openNewChat();
  if (currentVisit()) deliverWaitingText();
}

/** A chat screen that mounts only now calls this once it has entered its first chat, which empties the composer. */
export function deliverWaitingText(): void {
  const { text } = waiting();
  waiting().text = undefined;
  if (text === undefined) return;
  changeComposerText(text);
}
