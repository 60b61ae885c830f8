/** A turn ran to its end: the answer takes the place of the streamed text, and storage is checked for it. */
import { isOpen, type Turn } from '@/chat/state/chatEntries';
import { refreshIndexForced } from '@/chat/state/conversationCache';
import { viewRequests } from '@/chat/state/screenState';
import type { TurnEnd } from '@/chat/turn/turnTypes';
import type { Regeneration } from '@/core/chat-turn/regeneration';
import { messagesMatchForSaveVerification } from '@/core/chat-turn/saveVerification';
import type { ChatMessage } from '@/core/messages/types';
import { crypto } from '@/platform/crypto/crypto';
import { wait } from '@/platform/wait';
import { reconcileCompletedTurn } from './reconcileCompletedTurn';
import { showAnswer } from './turnLifetime';

/** The server names a conversation some seconds after its answer. */
const INDEX_REFRESHES_MS = [2500, 6000];
const REGENERATE_INDEX_REFRESH_MS = 2000;

let latestRegeneration: Turn | undefined;

type Completion = Extract<TurnEnd, { kind: 'completed' }>;

/** Without a clean end the text may be only a part of what is stored, so any stored end of its question will do. */
function expectedInStorage({ question, isAnswered }: Turn, answer: ChatMessage): ChatMessage[] {
  return isAnswered ? [question, answer] : [question];
}

function finishedAnswer({ question, modelId }: Turn, { text, error }: Completion): ChatMessage {
  const metadata = { id: crypto.randomUuid(), modelId, questionNodeId: question.nodeId };
  return { role: 'assistant', content: text, metadata, ...(error && { durableStreamingStatus: 'error' }) };
}

export async function appendFinishedAnswer(turn: Turn, end: Completion): Promise<void> {
  const { conversationId, sessionEnded } = turn;
  const answer = finishedAnswer(turn, end);
  showAnswer(turn, answer);
  if (isOpen(conversationId)) viewRequests.emit('followToEnd');

  for (const ms of INDEX_REFRESHES_MS) void wait(ms, sessionEnded).then(() => refreshIndexForced(sessionEnded));
  await reconcileCompletedTurn(turn, expectedInStorage(turn, answer));
}

export async function placeRegeneratedAnswer(
  turn: Turn,
  { target, oldAnswer }: Regeneration,
  end: Completion,
): Promise<void> {
  const answer = finishedAnswer(turn, end);
  // On the screen the new answer keeps the old node id, and with it its row; in storage it has a new one.
  showAnswer(turn, { ...answer, nodeId: target.nodeId });

  latestRegeneration = turn;
  void wait(REGENERATE_INDEX_REFRESH_MS, turn.sessionEnded).then(async () => {
    if (latestRegeneration === turn) await refreshIndexForced(turn.sessionEnded);
  });
  // When a turn is resumed, storage may hold its answer already. It then counts as an earlier one, which the check would
  // pass over.
  if (turn.isResumed && messagesMatchForSaveVerification(oldAnswer, answer)) turn.earlierAnswerIds = [];
  await reconcileCompletedTurn(turn, expectedInStorage(turn, answer));
}
