import type { ChatMessage } from '@/core/messages/types';
import type { MessageAudioState } from './resolveTtsPillMode';
import { isSameTtsMessage, type TtsDefaults } from './speechKeys';

/** "generating": the file is being made and downloaded. "starting": it is there, and doesn't sound yet. */
export type TtsSessionStatus = 'idle' | 'generating' | 'starting' | 'playing' | 'paused';

export type TtsSession = {
  trackId: string;
  cacheKey: string;
  contentSignature: string;
  status: TtsSessionStatus;
  /** Numbers the start that this session belongs to. */
  playGeneration: number;
};

export type TogglePlaybackAction = 'switchAndPlay' | 'noopGenerating' | 'pause' | 'resume' | 'startPlay';

export const IDLE_TTS_SESSION: TtsSession = {
  trackId: '',
  cacheKey: '',
  contentSignature: '',
  status: 'idle',
  playGeneration: 0,
};

const TOGGLE_ACTIONS: Record<TtsSessionStatus, TogglePlaybackAction> = {
  idle: 'startPlay',
  generating: 'noopGenerating',
  starting: 'pause',
  playing: 'pause',
  paused: 'resume',
};

export function resolveSessionUiFlags(status: TtsSessionStatus) {
  return {
    isGenerating: status === 'generating',
    isStarting: status === 'starting',
    isPlaying: status === 'playing',
    isPaused: status === 'paused',
  };
}

const audioStates = new Map<TtsSessionStatus, MessageAudioState>();

/** Equal states are the same record, so a view can tell by identity that nothing has changed for it. */
export function resolveAudioStateForMessage(
  { status, contentSignature }: TtsSession,
  message: ChatMessage,
  voice: string,
  model: string,
  speed: number,
): MessageAudioState {
  const isActive = status !== 'idle' && isSameTtsMessage(contentSignature, message, voice, model, speed);
  const shown = isActive ? status : 'idle';
  const state = audioStates.get(shown) ?? { isActive, ...resolveSessionUiFlags(shown) };
  audioStates.set(shown, state);
  return state;
}

export function resolveTogglePlaybackAction({
  sessionStatus,
  sessionContentSignature,
  message,
  voice,
  model,
  speed,
}: TtsDefaults & {
  sessionStatus: TtsSessionStatus;
  sessionContentSignature: string | undefined;
  message: ChatMessage;
}): TogglePlaybackAction {
  const isSame = isSameTtsMessage(sessionContentSignature, message, voice, model, speed);
  return isSame ? TOGGLE_ACTIONS[sessionStatus] : 'switchAndPlay';
}
