import {
  decideApplyStreamingPollSnapshot,
  isGenuineBackendPollError,
  isStaleTerminalPollSnapshot,
  MAX_STALE_POLL_RESPONSES,
} from '@/core/streaming/pollRules';
import { isLiveStatus, isTerminalStatus, streamingStatusText } from '@/core/streaming/streamingStatus';
import type { StreamingStatus } from '@/core/streaming/types';
import { wait } from '@/platform/wait';
import { fetchStreamingStatus } from './chatEndpoints';

const WAITING_INTERVAL_MS = 2000;
const LIVE_INTERVAL_MS = 500;
const MAX_EMPTY_ANSWERS = 6;

export type PollOptions = {
  signal?: AbortSignal;
  anchorStreamingSessionId?: string | null;
  /** Takes the place of the plain status request. */
  readStatus?: () => Promise<StreamingStatus | null>;
  onTextUpdate?: (text: string) => void;
  onState?: (status: StreamingStatus) => void;
  /** `pollChatStreamUntilDone` resolves only when this has completed. */
  onError?: (error: unknown) => unknown;
};

function showsTheTurn(record: StreamingStatus): boolean {
  const hasContent = streamingStatusText(record) !== '' || Object.keys(record.modelResponses ?? {}).length > 0;
  return isLiveStatus(record.status) || (isTerminalStatus(record.status) && hasContent);
}

async function poll(conversationId: string, options: PollOptions): Promise<void> {
  const { signal, anchorStreamingSessionId, readStatus = () => fetchStreamingStatus(conversationId, signal) } = options;
  let hadSuccessfulPoll = false;
  let staleAnswers = 0;
  let emptyAnswers = 0;
  let reportedText = '';
  let adoptedStreamingSessionId: string | undefined;

  /** Returns the pause before the next poll, or null when polling should stop. */
  function take(record: StreamingStatus | null): number | null {
    if (!record) {
      emptyAnswers += 1;
      return hadSuccessfulPoll || emptyAnswers >= MAX_EMPTY_ANSWERS ? null : WAITING_INTERVAL_MS;
    }

    const decision = decideApplyStreamingPollSnapshot(record, { anchorStreamingSessionId, adoptedStreamingSessionId });
    if (decision.action === 'ignore') return LIVE_INTERVAL_MS;
    if (decision.action === 'apply_and_adopt') {
      adoptedStreamingSessionId = decision.newSessionId;
      hadSuccessfulPoll = false;
      staleAnswers = 0;
    }
    if (!anchorStreamingSessionId) adoptedStreamingSessionId ||= record.streamingSessionId;

    if (showsTheTurn(record) || isGenuineBackendPollError(record)) {
      hadSuccessfulPoll = true;
      staleAnswers = 0;
    } else if (isStaleTerminalPollSnapshot({ ...record, hadSuccessfulPoll })) {
      staleAnswers += 1;
      if (staleAnswers < MAX_STALE_POLL_RESPONSES) return LIVE_INTERVAL_MS;
      throw new Error('Streaming did not start (stale status)');
    }

    emptyAnswers = 0;
    const text = streamingStatusText(record);
    if (text !== reportedText) options.onTextUpdate?.((reportedText = text));
    options.onState?.(record);
    if (isTerminalStatus(record.status)) return null;
    return hadSuccessfulPoll ? LIVE_INTERVAL_MS : WAITING_INTERVAL_MS;
  }

  while (!signal?.aborted) {
    const record = await readStatus();
    const pause = signal?.aborted ? null : take(record);
    if (pause === null) return;
    await wait(pause, signal);
  }
}

/** Follows a turn whose stream can't be held. It never fails, and an abort ends it quietly. */
export async function pollChatStreamUntilDone(conversationId: string, options: PollOptions): Promise<void> {
  try {
    await poll(conversationId, options);
  } catch (error) {
    if (options.signal?.aborted) return;
    await Promise.resolve(error)
      .then(options.onError)
      .catch(() => undefined);
  }
}
