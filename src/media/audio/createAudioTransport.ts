import { createStore } from 'zustand';
import { logWarning } from '@/platform/log';
import {
  clipStatus,
  getActivePlaybackSeconds,
  getPlaybackGeneration,
  pauseActiveAudio,
  playAudioUrl,
  resumeActiveAudio,
  seekActiveAudio,
  stopActiveAudio,
  subscribeToActiveAudio,
  type Clip,
} from './audioPlayer';

export type AudioTransportStatus = 'idle' | 'loading' | 'playing' | 'paused';

const POSITION_INTERVAL_MS = 500;

/** One card's controls over the shared player. They act only while the player holds this card's clip. */
export function createAudioTransport() {
  const store = createStore(() => ({ status: 'idle' as AudioTransportStatus, positionSeconds: 0 }));
  const status = () => store.getState().status;
  const hasStarted = () => status() === 'playing' || status() === 'paused';
  let clip: Clip | undefined;
  let isMounted = false;

  function reset(): void {
    clip = undefined;
    store.setState({ status: 'idle', positionSeconds: 0 });
  }

  function followPlayer(): void {
    const current = clipStatus(clip);
    if (current) store.setState({ status: current });
    else reset();
  }

  function toggle(): void {
    if (!hasStarted()) return;
    const wasPlaying = status() === 'playing';
    store.setState({ status: wasPlaying ? 'paused' : 'playing' });
    if (wasPlaying) pauseActiveAudio();
    else resumeActiveAudio();
  }

  async function play(uri: string): Promise<void> {
    // The download of a track may end after its card has gone.
    if (!isMounted) return;
    if (status() === 'paused' && clip?.uri === uri) return toggle();
    store.setState({ status: 'loading' });
    const started = playAudioUrl(uri);
    const own = (clip = { uri, generation: getPlaybackGeneration() });
    try {
      await started;
    } finally {
      if (clip === own) followPlayer();
    }
  }

  function seekTo(seconds: number, durationSeconds?: number): void {
    if (!hasStarted()) return;
    const target = Math.max(0, Math.min(seconds, durationSeconds || Infinity));
    seekActiveAudio(target).catch((error: unknown) => logWarning('audioPlayer', 'Seeking failed', error));
    store.setState({ positionSeconds: target });
  }

  function stop(): void {
    const ownsPlayer = clip?.generation === getPlaybackGeneration();
    reset();
    if (ownsPlayer) stopActiveAudio();
  }

  /** Follows the player until the returned function is called, which also stops this card's clip. */
  function mount(): () => void {
    isMounted = true;
    const unsubscribe = subscribeToActiveAudio(() => {
      if (hasStarted()) followPlayer();
    });
    const timer = setInterval(() => {
      if (status() === 'playing') store.setState({ positionSeconds: getActivePlaybackSeconds() });
    }, POSITION_INTERVAL_MS);
    return () => {
      isMounted = false;
      clearInterval(timer);
      unsubscribe();
      stop();
    };
  }

  return { store, mount, play, toggle, seekTo, stop };
}
