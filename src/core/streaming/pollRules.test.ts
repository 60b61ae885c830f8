import { expect, test } from 'vitest';
import { decideApplyStreamingPollSnapshot, type PollContext } from './pollRules';
import type { StreamingStatus } from './types';

const anchored = { anchorStreamingSessionId: 'a' };
const adopted = { adoptedStreamingSessionId: 'a' };
const expecting = { expectedTriggeringUserNodeId: 'q' };

test.each<[StreamingStatus, PollContext, string]>([
  [{ status: 'completed' }, anchored, 'apply'],
  [{ status: 'streaming', streamingSessionId: 'b' }, anchored, 'session_mismatch'],
  [{ streamingSessionId: 'a', triggeringUserNodeId: 'x' }, { ...anchored, ...expecting }, 'turn_node_mismatch'],
  [{ status: 'streaming', streamingSessionId: 'b' }, adopted, 'apply_and_adopt'],
  [{ status: 'error', streamingSessionId: 'b' }, adopted, 'apply_and_adopt'],
  [{ status: 'completed', streamingSessionId: 'b' }, adopted, 'session_mismatch'],
  [{ status: 'completed' }, { pendingAnchor: true }, 'pending_anchor_terminal'],
  [{ status: 'streaming', triggeringUserNodeId: 'x' }, expecting, 'apply'],
  [{ status: 'completed', triggeringUserNodeId: 'x' }, expecting, 'turn_node_mismatch'],
])('%j while following %j: %s', (snapshot, context, expected) => {
  const decision = decideApplyStreamingPollSnapshot(snapshot, context);
  expect(decision.action === 'ignore' ? decision.reason : decision.action).toBe(expected);
});
