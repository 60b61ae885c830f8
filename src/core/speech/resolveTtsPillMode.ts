/** What one answer shows of its speech. Absent counts as false. */
export type MessageAudioState = {
  isActive?: boolean;
  isGenerating?: boolean;
  isStarting?: boolean;
  isPlaying?: boolean;
  isPaused?: boolean;
};

export type TtsPillMode = 'volume' | 'spinner' | 'pause' | 'play';

export function resolveTtsPillMode(state: MessageAudioState = {}): TtsPillMode {
  if (!state.isActive) return 'volume';
  if (state.isGenerating || state.isStarting) return 'spinner';
  if (state.isPlaying) return 'pause';
  return state.isPaused ? 'play' : 'volume';
}
