import { perSession } from '@/api/session/sessionSignal';
import { changeComposerText, currentVisit } from '@/chat/state/visit';
import { noteChatChoice } from '@/state/chatChoice';

const waiting = perSession<{ text?: string }>(() => ({}));

/** Replaces the composer's text as if it were typed. Without a mounted chat screen the text waits for the next one. */
export function putTextInComposer(text: string): void {
  if (currentVisit()) return changeComposerText(text);
  // Reopening the last conversation would take the text away again.
  noteChatChoice();
  waiting().text = text;
}

/** The chat screen calls this once it has entered its first chat, which empties the composer. */
export function deliverWaitingText(): void {
  const { text } = waiting();
  waiting().text = undefined;
  if (text !== undefined) changeComposerText(text);
}
