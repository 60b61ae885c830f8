/** Why a chat request failed. Without a clear answer from the server it is unconfirmed, and may still arrive. */
export type RequestFailure = { error: string; isUnconfirmed?: true };

/** Whether the server stored the turn's message. A resumed turn always counts as taken. */
export type Acceptance = { taken: true } | ({ taken: false } & RequestFailure);

/** How a turn ended. Every turn reports exactly one end, unless the session ends first. */
export type TurnEnd =
  /**
   * The turn ended with text, perhaps beside an error. `onCompleted` has just run. Of a turn that the server has
   * forgotten, as after a restart, the text may be a part only.
   */
  | { kind: 'completed'; text: string; error: string | null; isForgotten?: true }
  /** The server took the request, and the turn ended with neither text nor an error. */
  | { kind: 'empty' }
  /** The turn ended with an error and without text. */
  | ({ kind: 'failed'; taken: boolean } & RequestFailure)
  /** `cancelled` settles after `acceptance`, and right after `onCancelled` when that runs. */
  | { kind: 'stopped'; text: string; acceptance: Promise<Acceptance>; cancelled: Promise<boolean> }
  /** Another turn took the controller; the server goes on with this one. */
  | { kind: 'replaced'; byConversationId: string; text: string; acceptance: Promise<Acceptance> };

export type TurnCallbacks = {
  /** The server stored the request's message, whatever has become of the turn meanwhile. */
  onAccepted?: () => void;
  /** The turn ended with text. */
  onCompleted?: (text: string) => void;
  /** The server confirmed a stop. Another turn may have begun by then. */
  onCancelled?: () => void;
  onEnded?: (end: TurnEnd) => void;
};

/**
 * No view reads `error`, `streamStatus` and `groundingPhase`: what a chat says of its turn is in its entry
 * (`chat/state/chatEntries.ts`).
 */
export type ChatStreamingState = {
  error: string | null;
  isStreaming: boolean;
  /** The answer so far; after the end, the final one. */
  streamedText: string;
  streamingConversationId: string | null;
  streamStatus: string | null;
  groundingPhase: string | null;
};
