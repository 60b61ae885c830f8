/**
 * Follows one turn that the server is running, until it is over or `signal` aborts.
 *
 * The server goes on while the device is asleep or without a network, so only what it says ends the turn.
 *
 * The event stream comes first. It is reopened after the highest revision when it closes early or fails, and is
 * closed while the app is away. The third early close or the third failure hands the turn to polling for good.
 * The counts last for the whole turn; only a 404 (the server hasn't begun yet) forgives the failures before it.
 * A stream that stays silent for 30 s is reopened after a status read. That is no failure: a model may think for long.
 *
 * Some proxies and virus scanners hand a stream over only when it has ended, or in large pieces. The portal opens each
 * stream with a snapshot, so one that brings nothing at all for 10 s while the turn runs is withheld, and the turn is
 * polled. From then on a new stream has only 3 s to begin, until one does.
 */
import { TimeoutError } from '@/api/client/TimeoutError';
import { createBackoff } from '@/api/createBackoff';
import { perSession } from '@/api/session/sessionSignal';
import { fetchStreamingStatus } from '@/api/streaming/chatEndpoints';
import { pollChatStreamUntilDone } from '@/api/streaming/pollChatStreamUntilDone';
import { SseHttpError } from '@/api/streaming/sseErrors';
import { subscribeToConversationStream } from '@/api/streaming/subscribeToConversationStream';
import { isFromNetwork } from '@/core/portal/networkErrors';
import {
  computeReconnectBackoffDelayMs,
  decideSseClose,
  DEFAULT_INITIAL_RECONNECT_DELAY_MS,
  DEFAULT_MAX_ABNORMAL_CLOSURES,
  DEFAULT_MAX_CONSECUTIVE_NOT_FOUND,
  DEFAULT_MAX_RECONNECT_ATTEMPTS,
  hasReachedRetryLimit,
  STREAM_NOT_FOUND,
} from '@/core/streaming/reconnectRules';
import { isLiveStatus, isTerminalStatus, streamingStatusText } from '@/core/streaming/streamingStatus';
import type { StreamingStatus } from '@/core/streaming/types';
import { nonBlankText } from '@/core/values/narrow';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';
import { untilForeground, whileInForeground } from '@/platform/appState/foreground';
import { wait } from '@/platform/wait';
import { untilSilent } from './untilSilent';

export const CHAT_FAILED = 'Chat failed';
const SESSION_EXPIRED = 'Session expired. Please sign in again.';

/** How long the server may take to begin. It is tried once a second. */
const BEGINNING_MS = (DEFAULT_MAX_CONSECUTIVE_NOT_FOUND - 1) * DEFAULT_INITIAL_RECONNECT_DELAY_MS;
/** So many tries take 15 s with the pauses between them, after which a portal that restarts is usually back. */
const MAX_FAILED_ANSWERS = 5;

/** How long a stream may take to begin on a network that may withhold it. */
const QUICK_START_MS = 3000;
const network = perSession(() => ({ mayWithhold: false }));

export type TurnProgress = { text: string; status?: string; groundingPhase?: string };

type TurnListener = {
  /** What the screen shows of a resumed answer already. */
  textSoFar: string;
  onProgress: (progress: TurnProgress) => void;
  /** Called once, unless the signal aborts first. The connection may stay open until the server closes it. */
  onFinish: (text: string, error?: string) => void;
};

type NextStep = { reconnectInMs: number } | 'away' | 'poll';

/** A failed turn may come with nothing but an `errorCode`, which is no text for a person. */
export function errorOf(record: StreamingStatus | null): string | undefined {
  const fallback = record?.status === 'error' ? translate('common.chat.turn.answerFailed') : undefined;
  return nonBlankText(record?.error) ?? fallback;
}

export async function followTurn(conversationId: string, signal: AbortSignal, listener: TurnListener): Promise<void> {
  const counts = { failures: 0, earlyCloses: 0 };
  /** After this time, a turn that the server doesn't know is over. It is a date, because the device may sleep. */
  let mayBeginUntilMs = Date.now() + BEGINNING_MS;
  let highestRevision = 0;
  /** The current connection has brought something. */
  let hasBegun = false;
  let sessionId: string | undefined;
  let lastText = listener.textSoFar;
  let finished = false;

  const isOver = () => finished || signal.aborted;
  const mayBegin = () => Date.now() < mayBeginUntilMs;

  function show(progress: TurnProgress): void {
    lastText = progress.text;
    if (!isOver()) listener.onProgress(progress);
  }

  function finish(text: string, error?: string): void {
    if (isOver()) return;
    finished = true;
    listener.onFinish(text, error);
  }

  function finishIfTerminal(record: StreamingStatus | null): void {
    if (isTerminalStatus(record?.status)) finish(streamingStatusText(record) || lastText, errorOf(record));
  }

  /** Waits for the network, however long that takes. */
  async function readStatus(): Promise<StreamingStatus | null> {
    const pause = createBackoff(signal);
    for (let failedAnswers = 0; ;) {
      try {
        return await fetchStreamingStatus(conversationId, signal);
      } catch (error) {
        if (!isFromNetwork(error) && !(error instanceof TimeoutError)) failedAnswers += 1;
        if (signal.aborted || failedAnswers === MAX_FAILED_ANSWERS) throw error;
      }
      await pause({ hasFailed: true });
    }
  }

  /** Finishes the turn if the server has ended or forgotten it. Returns the status of one that goes on. */
  async function askServer(): Promise<StreamingStatus | undefined> {
    try {
      const record = await readStatus();
      const isOtherTurn = sessionId && record?.streamingSessionId && record.streamingSessionId !== sessionId;
      if (isOtherTurn) return undefined;
      finishIfTerminal(record);
      if (!record && !mayBegin()) finish(lastText, STREAM_NOT_FOUND);
      return record ?? undefined;
    } catch (error) {
      finish(lastText, failureText(error, CHAT_FAILED));
      return undefined;
    }
  }

  function afterClose(aborted: boolean): NextStep {
    const decision = decideSseClose({
      completed: finished,
      aborted,
      useFallback: false,
      enabled: true,
      consecutiveAbnormalClosures: counts.earlyCloses,
      maxAbnormalClosures: DEFAULT_MAX_ABNORMAL_CLOSURES,
    });
    if (decision.action === 'fallback') return 'poll';
    if (decision.action !== 'reconnect') return 'away';
    counts.earlyCloses = decision.newAbnormalCount;
    return { reconnectInMs: DEFAULT_INITIAL_RECONNECT_DELAY_MS };
  }

  function afterFailure(error: unknown): NextStep {
    const status = error instanceof SseHttpError ? error.status : undefined;
    if (status === 401) finish('', SESSION_EXPIRED);
    if (status === 404) {
      counts.failures = 0;
      return mayBegin() ? { reconnectInMs: DEFAULT_INITIAL_RECONNECT_DELAY_MS } : 'poll';
    }
    counts.failures += 1;
    if (hasReachedRetryLimit(counts.failures, DEFAULT_MAX_RECONNECT_ATTEMPTS)) return 'poll';
    return { reconnectInMs: computeReconnectBackoffDelayMs(counts.failures) };
  }

  function listen(connection: AbortSignal, onBytes: () => void): Promise<void> {
    return subscribeToConversationStream(conversationId, {
      signal: connection,
      sinceRevision: highestRevision,
      onBytes() {
        hasBegun = true;
        network().mayWithhold = false;
        onBytes();
      },
      onStreamRevision: (revision) => void (highestRevision = Math.max(highestRevision, revision)),
      onStreamState(state) {
        mayBeginUntilMs = 0;
        sessionId = state.streamingSessionId ?? sessionId;
        show({ text: state.currentText, status: state.status, groundingPhase: state.groundingPhase });
        finishIfTerminal(state);
      },
    });
  }

  async function afterSilence(): Promise<NextStep> {
    const record = await askServer();
    if (!isLiveStatus(record?.status)) return { reconnectInMs: 0 };
    network().mayWithhold = !hasBegun || streamingStatusText(record) !== lastText;
    return hasBegun ? { reconnectInMs: 0 } : 'poll';
  }

  async function connect(connection: AbortSignal): Promise<NextStep> {
    if (connection.aborted) return afterClose(true);
    hasBegun = false;
    try {
      const fellSilent = await untilSilent(connection, listen, network().mayWithhold ? QUICK_START_MS : undefined);
      return fellSilent && !isOver() ? await afterSilence() : afterClose(connection.aborted);
    } catch (error) {
      return afterFailure(error);
    }
  }

  /** The streamed text stays on the screen until a poll brings a newer one. */
  async function poll(): Promise<void> {
    await askServer();
    if (isOver()) return;
    await pollChatStreamUntilDone(conversationId, {
      signal,
      readStatus,
      anchorStreamingSessionId: sessionId,
      onTextUpdate: (text) => show({ text }),
      onState: finishIfTerminal,
      onError: (error) => finish(lastText, failureText(error, CHAT_FAILED)),
    });
    finish(lastText, STREAM_NOT_FOUND);
  }

  for (let isFirst = true; !isOver(); isFirst = false) {
    const next = await whileInForeground(signal, connect);
    if (isOver()) return;
    // If the app left during the first connection, a short answer may be finished already.
    if (next === 'poll' || (next === 'away' && isFirst)) return poll();
    // Leaving cuts the pause short, so that the stream reopens the moment the app is back.
    if (next !== 'away') await whileInForeground(signal, (foreground) => wait(next.reconnectInMs, foreground));
    await untilForeground(signal);
  }
}
