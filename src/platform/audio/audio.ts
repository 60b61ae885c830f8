import { createAudioPlayer, setAudioModeAsync, type AudioMode } from 'expo-audio';
import { PlaybackError } from './PlaybackError';

export interface ClipListener {
  onTime(seconds: number): void;
  /** Also reports what the system did: a call, unplugged headphones, a media key. */
  onPlayingChange(isPlaying: boolean): void;
  onEnd(): void;
  /** The clip broke off after it had started. */
  onFailure(): void;
}

export interface ClipPlayer {
  replace(uri: string): void;
  seekTo(seconds: number): Promise<void>;
  /** Resolves when the clip sounds, or when a pause or another clip comes first. Rejects with `PlaybackError`. */
  play(): Promise<void>;
  pause(): void;
  remove(): void;
  isPlaying(): boolean;
}

export interface Audio {
  createPlayer(listener: ClipListener): Promise<ClipPlayer>;
}

const LOAD_TIME_LIMIT_MS = 15_000;

const PLAYBACK_MODE: Partial<AudioMode> = {
  playsInSilentMode: true,
  // Otherwise an iPhone pauses a clip when the app is left, and resumes it afterwards, though the app has stopped it.
  shouldPlayInBackground: true,
  // Otherwise another app's music would go on underneath.
  interruptionMode: 'doNotMix',
};

export const audio: Audio = {
  async createPlayer(listener) {
    // Without it a clip still plays, only not past an iPhone's mute switch.
    await setAudioModeAsync(PLAYBACK_MODE).catch(() => {});
    const player = createAudioPlayer(null);
    // The native `play` returns at once; whether the file can be played shows only in a later status.
    let starting: { resolve: () => void; reject: (error: Error) => void } | undefined;

    let wasPlaying = false;
    player.addListener('playbackStatusUpdate', (status) => {
      const { error, isLoaded, isBuffering, playing, currentTime, didJustFinish } = status;
      if (error) return starting ? starting.reject(new PlaybackError('unplayable')) : listener.onFailure();
      if (!isLoaded) return;
      starting?.resolve();
      if (Number.isFinite(currentTime)) listener.onTime(currentTime);
      if (didJustFinish) return listener.onEnd();
      // A clip that waits for data after a seek isn't paused.
      if (isBuffering || playing === wasPlaying) return;
      wasPlaying = playing;
      listener.onPlayingChange(playing);
    });

    return {
      replace(uri) {
        starting?.resolve();
        wasPlaying = false;
        player.replace({ uri });
      },
      seekTo: (seconds) => player.seekTo(seconds),
      async play() {
        starting?.resolve();
        player.play();
        if (player.isLoaded) return;
        const outcome = new Promise<void>((resolve, reject) => (starting = { resolve, reject }));
        const start = starting;
        const timer = setTimeout(() => start?.reject(new PlaybackError('unplayable')), LOAD_TIME_LIMIT_MS);
        await outcome.finally(() => {
          clearTimeout(timer);
          if (starting === start) starting = undefined;
        });
      },
      pause() {
        starting?.resolve();
        player.pause();
      },
      remove: () => player.remove(),
      isPlaying: () => player.playing,
    };
  },
};
