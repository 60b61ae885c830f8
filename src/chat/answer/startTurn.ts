import { dialogWriteUnderWay } from '@/api/storage/conversationWrites';
import { isOpen, shownMessagesOf, type Turn } from '@/chat/state/chatEntries';
import { chatStreaming } from '@/chat/turn/useChatStreaming';
import type { ChatSendRequest } from '@/core/chat-turn/requestTypes';
import { failureText } from '@/i18n/failureText';
import { listenOnlyTo } from '@/speech/speechPlayback';
import { makeStreamCallbacks } from './makeStreamCallbacks';
import { completedAtMs } from './reconcileCompletedTurn';
import { closeTurn } from './turnLifetime';
import { giveUpTurn } from './unansweredTurn';

/** Builds the turn's request and hands it to the controller. Waits for neither the server nor the answer. */
export async function startTurn(
  turn: Turn,
  buildRequest: () => Promise<ChatSendRequest>,
  fallbackError: string,
): Promise<void> {
  if (isOpen(turn.conversationId)) listenOnlyTo(shownMessagesOf(turn.conversationId));
  // From now on a live status means this turn, and not one that has just completed.
  completedAtMs().delete(turn.conversationId);
  try {
    await dialogWriteUnderWay(turn.conversationId);
    const request = await buildRequest();
    if (!turn.sessionEnded.aborted) void chatStreaming.send({ ...request, ...makeStreamCallbacks(turn) });
  } catch (error) {
    giveUpTurn(turn, { error: failureText(error, fallbackError) });
    closeTurn(turn);
  }
}
