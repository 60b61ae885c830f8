import { nonBlankText } from '@/core/values/narrow';
import { isLiveStatus, isTerminalStatus } from './streamingStatus';
import type { StreamingStatus } from './types';

export const MAX_STALE_POLL_RESPONSES = 5;

export type PollDecision =
  | { action: 'apply' }
  | { action: 'ignore'; reason: 'session_mismatch' | 'turn_node_mismatch' | 'pending_anchor_terminal' }
  | { action: 'apply_and_adopt'; newSessionId: string };

export type PollContext = {
  /** The session that the stream was following. */
  anchorStreamingSessionId?: string | null;
  /** The session that polling has settled on, when there is no anchor. */
  adoptedStreamingSessionId?: string | null;
  pendingAnchor?: boolean;
  expectedTriggeringUserNodeId?: string | null;
};

const APPLY: PollDecision = { action: 'apply' };
const OTHER_SESSION: PollDecision = { action: 'ignore', reason: 'session_mismatch' };
const OTHER_TURN: PollDecision = { action: 'ignore', reason: 'turn_node_mismatch' };

/** Whether a polled record belongs to the turn that is being followed. */
export function decideApplyStreamingPollSnapshot(snapshot: StreamingStatus, context: PollContext): PollDecision {
  const { streamingSessionId: session, status, triggeringUserNodeId: trigger } = snapshot;
  const { anchorStreamingSessionId: anchor, adoptedStreamingSessionId: adopted } = context;
  const expected = context.expectedTriggeringUserNodeId;
  const isOtherTurn = Boolean(expected && trigger && expected !== trigger);

  if (context.pendingAnchor && !anchor) {
    if (isTerminalStatus(status)) return { action: 'ignore', reason: 'pending_anchor_terminal' };
    if (isOtherTurn) return OTHER_TURN;
  }

  const followed = anchor || adopted;
  if (!followed) return isOtherTurn && isTerminalStatus(status) ? OTHER_TURN : APPLY;
  if (!session) return APPLY;
  if (session === followed) return isOtherTurn ? OTHER_TURN : APPLY;

  const mayTakeOver = !anchor && (isLiveStatus(status) || status === 'error');
  if (!mayTakeOver) return OTHER_SESSION;
  return isOtherTurn ? OTHER_TURN : { action: 'apply_and_adopt', newSessionId: session };
}

export function isGenuineBackendPollError({ status, error, errorCode }: StreamingStatus): boolean {
  return status === 'error' && Boolean(nonBlankText(error) ?? nonBlankText(errorCode));
}

/** Before anything live was seen, a finished record is most likely what the previous turn left. */
export function isStaleTerminalPollSnapshot(poll: StreamingStatus & { hadSuccessfulPoll: boolean }): boolean {
  return !poll.hadSuccessfulPoll && isTerminalStatus(poll.status) && !isGenuineBackendPollError(poll);
}
