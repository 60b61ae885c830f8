/** The ends of a turn that bring no answer. */
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { noteFailed } from '@/chat/outbox/outbox';
import { entryOf, isOpen, updateEntry, type Turn } from '@/chat/state/chatEntries';
import type { RequestFailure, TurnEnd } from '@/chat/turn/turnTypes';
import type { ChatMessage } from '@/core/messages/types';
import { translate } from '@/i18n/translate';
import { awaitedEndOf, retryOf } from './awaitedEnd';
import { reconcileCompletedTurn } from './reconcileCompletedTurn';
import { showAnswer, updateTurnEntry } from './turnLifetime';

type Replacement = Extract<TurnEnd, { kind: 'replaced' }>;

/** The portal may have refused a model that it offered when its list was read. */
const rereadModels = () => void queryClient.invalidateQueries({ queryKey: queryKeys.models });

/** A chat that is opened later shows what is stored, not an old error. */
export function showFailure(turn: Turn, error: string): void {
  rereadModels();
  if (isOpen(turn.conversationId)) updateTurnEntry(turn, { failure: { error, retry: retryOf(turn) } });
}

/** The request failed. A sent question stays with its retry, and a sync shows whether it arrived all the same. */
export function giveUpTurn(turn: Turn, failure: RequestFailure): void {
  const { conversationId, send, sessionEnded } = turn;
  if (sessionEnded.aborted || !entryOf(conversationId)) return;
  updateEntry(conversationId, { needsSync: true });
  showAnswer(turn);
  if (send && noteFailed(send, failure)) return rereadModels();

  showFailure(turn, failure.error);
  // The request may still arrive. If an earlier answer to the same question is awaited, any of the two will do.
  const isAwaited = entryOf(conversationId)?.awaited?.question.nodeId === turn.question.nodeId;
  const awaited = failure.isUnconfirmed && !isAwaited && awaitedEndOf(turn, failure.error);
  if (awaited) updateTurnEntry(turn, { awaited });
}

/** The server had the request and no text arrived. The answer may be stored all the same. */
export async function lookForStoredAnswer(turn: Turn, error?: string): Promise<void> {
  if (error) showFailure(turn, error);
  showAnswer(turn);
  await reconcileCompletedTurn(turn, [turn.question]);
}

function unfinishedAnswer({ regeneration, modelId }: Turn, content: string): ChatMessage | undefined {
  if (!content) return undefined;
  const metadata = { id: 'streaming-placeholder', modelId };
  const placeholder: ChatMessage = regeneration?.placeholder ?? { role: 'assistant', content, metadata };
  return { ...placeholder, content, durableStreamingStatus: 'streaming' };
}

/**
 * A turn elsewhere took the controller. The server goes on, and the next sync of this conversation resumes the turn.
 * The text so far stays until then.
 */
export async function letTurnRunUnwatched(turn: Turn, { text, acceptance }: Replacement): Promise<void> {
  showAnswer(turn, unfinishedAnswer(turn, text));
  const accepted = await acceptance;
  if (!accepted.taken) return giveUpTurn(turn, accepted);
  if (turn.sessionEnded.aborted || !entryOf(turn.conversationId)) return;
  updateTurnEntry(turn, { awaited: awaitedEndOf(turn, translate('common.chat.turn.noAnswer')) });
}
