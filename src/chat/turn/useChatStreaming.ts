/**
 * The turn controller. It follows one turn at a time, outlives the chat screen and ends with the session.
 *
 * `current` is the only turn that may write the visible state. Whatever ends a turn takes it out of `current`
 * first, so that of a stream, a poll and a stop racing each other exactly one reports the end.
 * Read the state with a selector: `streamedText` changes twenty times a second while an answer grows.
 */
import { create } from 'zustand';
import { ApiError } from '@/api/client/ApiError';
import { FailedRefreshError } from '@/api/client/FailedRefreshError';
import { onSessionEnd } from '@/api/session/sessionCleanup';
import { sessionSignal } from '@/api/session/sessionSignal';
import { cancelChatStream, sendChatMessage } from '@/api/streaming/chatEndpoints';
import type { ChatSendRequest } from '@/core/chat-turn/requestTypes';
import { isStaleStreamingStateNotFoundError } from '@/core/streaming/reconnectRules';
import { failureText } from '@/i18n/failureText';
import { onNextFrame } from '@/platform/wait';
import { CHAT_FAILED, followTurn, type TurnProgress } from './followTurn';
import type { Acceptance, ChatStreamingState, RequestFailure, TurnCallbacks } from './turnTypes';

type FollowedTurn = {
  conversationId: string;
  callbacks: TurnCallbacks;
  signal: AbortSignal;
  acceptance: Promise<Acceptance>;
  isRequestUnderWay: boolean;
  stopped: AbortController;
  /** What arrived last, which may be ahead of the visible state by one publish interval. */
  progress: TurnProgress;
  /** The text was published less than an interval ago, or is about to be. */
  isPublishScheduled: boolean;
};

/** Text that grows at this even pace reads as smooth, and costs a fraction of a render in every frame. */
const PUBLISH_INTERVAL_MS = 50;

/** A server that failed, or a gateway that gave up on it, may have taken the request all the same. */
const FIRST_SERVER_FAILURE = 500;

const IDLE: ChatStreamingState = {
  error: null,
  isStreaming: false,
  streamedText: '',
  streamingConversationId: null,
  streamStatus: null,
  groundingPhase: null,
};

export const useChatStreaming = create<ChatStreamingState>(() => IDLE);
const { getState, setState } = useChatStreaming;

let current: FollowedTurn | undefined;
let connection: AbortController | undefined;

/** A finished turn's connection is left for the server to close, but doesn't outlast the next turn's start. */
function abortTurn(): void {
  current = undefined;
  connection?.abort();
}

function beginTurn(conversationId: string, callbacks: TurnCallbacks, text = ''): FollowedTurn {
  const replaced = current;
  abortTurn();
  connection = new AbortController();
  const turn: FollowedTurn = {
    conversationId,
    callbacks,
    signal: connection.signal,
    acceptance: Promise.resolve({ taken: true }),
    isRequestUnderWay: false,
    stopped: new AbortController(),
    progress: { text, status: 'thinking' },
    isPublishScheduled: false,
  };
  current = turn;
  setState({
    ...IDLE,
    isStreaming: true,
    streamedText: text,
    streamingConversationId: conversationId,
    streamStatus: 'thinking',
  });
  replaced?.callbacks.onEnded?.({
    kind: 'replaced',
    byConversationId: conversationId,
    text: replaced.progress.text,
    acceptance: replaced.acceptance,
  });
  return turn;
}

function publishNow(turn: FollowedTurn): void {
  if (current !== turn) return;
  const published = turn.progress;
  const { text, status = null, groundingPhase = null } = published;
  setState({ streamedText: text, streamStatus: status, groundingPhase });
  setTimeout(() => {
    if (turn.progress === published) turn.isPublishScheduled = false;
    else publishNow(turn);
  }, PUBLISH_INTERVAL_MS);
}

function publishProgress(turn: FollowedTurn, progress: TurnProgress): void {
  turn.progress = { ...turn.progress, ...progress };
  if (turn.isPublishScheduled) return;
  turn.isPublishScheduled = true;
  onNextFrame(() => publishNow(turn));
}

function finishTurn({ callbacks }: FollowedTurn, text: string, reported?: string): void {
  current = undefined;
  const isForgotten = isStaleStreamingStateNotFoundError(reported);
  const error = !reported || isForgotten ? null : reported;
  const streamStatus = error ? 'error' : 'completed';
  setState({ error, isStreaming: false, streamedText: text, streamStatus, groundingPhase: null });

  if (text !== '') {
    callbacks.onCompleted?.(text);
    callbacks.onEnded?.({ kind: 'completed', text, error, ...(isForgotten && { isForgotten }) });
  } else {
    callbacks.onEnded?.(error ? { kind: 'failed', error, taken: true } : { kind: 'empty' });
  }
}

function follow(turn: FollowedTurn): Promise<void> {
  return followTurn(turn.conversationId, turn.signal, {
    textSoFar: turn.progress.text,
    onProgress: (progress) => publishProgress(turn, progress),
    onFinish: (text, error) => finishTurn(turn, text, error),
  });
}

async function postRequest(turn: FollowedTurn, request: ChatSendRequest): Promise<Acceptance> {
  turn.isRequestUnderWay = true;
  try {
    const { conversationId } = await sendChatMessage(request, turn.stopped.signal);
    turn.conversationId = conversationId ?? turn.conversationId;
    return { taken: true };
  } catch (error) {
    const isRefusal =
      error instanceof FailedRefreshError || (error instanceof ApiError && error.status < FIRST_SERVER_FAILURE);
    return { taken: false, error: failureText(error, CHAT_FAILED), ...(!isRefusal && { isUnconfirmed: true }) };
  } finally {
    turn.isRequestUnderWay = false;
  }
}

/** The turn begins before this returns; the promise settles when the turn is over, and never rejects. */
async function send(args: ChatSendRequest & TurnCallbacks): Promise<void> {
  const { onAccepted, onCompleted, onCancelled, onEnded, ...request } = args;
  const sessionEnded = sessionSignal();
  function refuse(failure: RequestFailure): void {
    if (!current) setState({ ...IDLE, error: failure.error });
    onEnded?.({ ...failure, kind: 'failed', taken: false });
  }
  if (!request.conversationId) return refuse({ error: 'Missing conversation id' });

  const turn = beginTurn(request.conversationId, { onCompleted, onCancelled, onEnded });
  turn.acceptance = postRequest(turn, request);
  const acceptance = await turn.acceptance;
  if (acceptance.taken && !sessionEnded.aborted) onAccepted?.();
  if (current !== turn) return;
  if (!acceptance.taken) {
    current = undefined;
    return refuse(acceptance);
  }
  setState({ streamingConversationId: turn.conversationId });
  await follow(turn);
}

/** `textSoFar` is shown until the stream is open. */
async function resumeStreaming(conversationId: string, callbacks: TurnCallbacks = {}, textSoFar = ''): Promise<void> {
  if (current?.conversationId !== conversationId) await follow(beginTurn(conversationId, callbacks, textSoFar));
}

async function cancelOnServer(turn: FollowedTurn): Promise<boolean> {
  const sessionEnded = sessionSignal();
  const cancel = () => cancelChatStream(turn.conversationId).catch(() => false);
  const mayHaveOvertakenRequest = turn.isRequestUnderWay;

  let [cancelled, { taken }] = await Promise.all([cancel(), turn.acceptance]);
  // The first cancel found nothing because the server didn't know the turn yet. A second one must not hit a newer turn.
  const hasNewerTurn = current?.conversationId === turn.conversationId;
  if (!cancelled && taken && mayHaveOvertakenRequest && !hasNewerTurn) cancelled = await cancel();
  if (!cancelled || sessionEnded.aborted) return false;
  turn.callbacks.onCancelled?.();
  return true;
}

/** The stop takes effect at once, before the network answers. The text so far stays. */
function stop(): void {
  const turn = current;
  abortTurn();
  setState({ ...IDLE, streamedText: turn?.progress.text ?? getState().streamedText });
  if (!turn) return;
  turn.stopped.abort();
  const cancelled = cancelOnServer(turn);
  turn.callbacks.onEnded?.({ kind: 'stopped', text: turn.progress.text, acceptance: turn.acceptance, cancelled });
}

export const chatStreaming = {
  send,
  resumeStreaming,
  stop,
  clearError: () => setState({ error: null }),
  clearStreamed: () => setState({ streamedText: '' }),
  isStreamingActiveConversation: (conversationId: string | null | undefined) =>
    getState().isStreaming && getState().streamingConversationId === conversationId,
};

onSessionEnd(() => {
  abortTurn();
  setState(IDLE);
});
