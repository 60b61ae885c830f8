import { useEffect, useState } from 'react';
import { useStore, type StoreApi } from 'zustand';
import { getActivePlaybackSeconds } from './audioPlayer';
import { createAudioTransport, type AudioTransportStatus } from './createAudioTransport';

export interface AudioTransport {
  status: AudioTransportStatus;
  /** Its position changes twice a second, so only what shows that follows it. */
  store: StoreApi<{ positionSeconds: number }>;
  /** Resolves when the clip sounds; a failure returns to "idle" and rejects. */
  play: (uri: string) => Promise<void>;
  toggle: () => void;
  seekTo: (seconds: number) => void;
  seekBy: (seconds: number) => void;
  stop: () => void;
}

/** `durationSeconds`, when known, is the upper bound of a seek. */
export function useAudioTransport(durationSeconds?: number): AudioTransport {
  const [{ store, mount, play, toggle, seekTo, stop }] = useState(createAudioTransport);
  useEffect(() => mount(), [mount]);
  return {
    status: useStore(store, ({ status }) => status),
    store,
    play,
    toggle,
    stop,
    seekTo: (seconds) => seekTo(seconds, durationSeconds),
    seekBy: (seconds) => seekTo(getActivePlaybackSeconds() + seconds, durationSeconds),
  };
}
