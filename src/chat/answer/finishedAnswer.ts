/** A turn ran to its end: the answer takes the place of the streamed text, and storage is checked for it. */
import { isOpen, shownMessagesOf, type Regeneration, type Turn } from '@/chat/state/chatEntries';
import { refreshIndexForced } from '@/chat/state/conversationCache';
import { viewRequests } from '@/chat/state/screenState';
import { messagesMatchForSaveVerification } from '@/core/chat-turn/saveVerification';
import { resolveRegenerateStreamTargetIndex } from '@/core/dialog/branching/regenerateOperation';
import type { ChatMessage } from '@/core/messages/types';
import { crypto } from '@/platform/crypto/crypto';
import { wait } from '@/platform/wait';
import { reconcileCompletedTurn } from './reconcileCompletedTurn';
import { updateTurnEntry } from './turnLifetime';

/** The server names a conversation some seconds after its answer. */
const INDEX_REFRESHES_MS = [2500, 6000];
const REGENERATE_INDEX_REFRESH_MS = 2000;

let latestRegeneration: Turn | undefined;

type Completion = { text: string; error: string | null };

/** The text of a turn that failed may be only a part of what is stored, so any stored end of its question will do. */
function expectedInStorage({ question }: Turn, messages: ChatMessage[], { error }: Completion): ChatMessage[] {
  return error && question ? [question] : messages;
}

function finishedAnswer({ modelId }: Turn, content: string): ChatMessage {
  return { role: 'assistant', content, metadata: { id: crypto.randomUuid(), modelId } };
}

export async function appendFinishedAnswer(turn: Turn, end: Completion): Promise<void> {
  const { conversationId, sessionEnded } = turn;
  const messages = [...shownMessagesOf(conversationId), finishedAnswer(turn, end.text)];
  updateTurnEntry(turn, { messages });
  if (isOpen(conversationId)) viewRequests.emit('scrollToEnd');

  for (const ms of INDEX_REFRESHES_MS) void wait(ms, sessionEnded).then(() => refreshIndexForced(sessionEnded));
  await reconcileCompletedTurn(turn, expectedInStorage(turn, messages, end));
}

export async function placeRegeneratedAnswer(
  turn: Turn,
  { target, oldAnswer }: Regeneration,
  end: Completion,
): Promise<void> {
  const shown = shownMessagesOf(turn.conversationId);
  const position = resolveRegenerateStreamTargetIndex(shown, target);
  const answer = finishedAnswer(turn, end.text);
  // On the screen the new answer keeps the old node id, and with it its row; in storage it has a new one.
  const messages = shown.map((message, index) =>
    index === position ? { ...answer, nodeId: message.nodeId } : message,
  );
  updateTurnEntry(turn, { messages, regenerateTarget: undefined });

  latestRegeneration = turn;
  void wait(REGENERATE_INDEX_REFRESH_MS, turn.sessionEnded).then(async () => {
    if (latestRegeneration === turn) await refreshIndexForced(turn.sessionEnded);
  });
  // A resumed turn may have been stored already when it was found running.
  if (turn.isResumed && messagesMatchForSaveVerification(oldAnswer, answer)) turn.earlierAnswerIds = [];
  const upToAnswer = [...shown.slice(0, position < 0 ? undefined : position), answer];
  await reconcileCompletedTurn(turn, expectedInStorage(turn, upToAnswer, end));
}
