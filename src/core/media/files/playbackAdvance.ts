export const REPEAT_MODE_SEQUENCE = ['off', 'all', 'one'] as const;

export type RepeatMode = (typeof REPEAT_MODE_SEQUENCE)[number];
export type PlaybackAdvanceAction = 'replay' | 'stop' | 'wrap' | 'advance';

export interface PlaybackAdvanceState {
  /** Negative when the clip's place in the list is unknown. */
  currentIndex: number;
  listLength: number;
  repeatMode: RepeatMode;
  autoplay: boolean;
}

export interface PlaybackAdvancePolicy {
  getState(): PlaybackAdvanceState;
  onAction(action: PlaybackAdvanceAction): void;
}

export function decidePlaybackAdvance(state: PlaybackAdvanceState): PlaybackAdvanceAction {
  const { currentIndex, listLength, repeatMode, autoplay } = state;
  if (repeatMode === 'one') return 'replay';
  if (!autoplay || listLength === 0) return 'stop';
  if (currentIndex < 0 || currentIndex >= listLength - 1) return repeatMode === 'all' ? 'wrap' : 'stop';
  return 'advance';
}

export function resolveClipEndedAction(policy: PlaybackAdvancePolicy | undefined): PlaybackAdvanceAction | undefined {
  return policy && decidePlaybackAdvance(policy.getState());
}
