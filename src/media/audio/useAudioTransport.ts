import { useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { getActivePlaybackSeconds } from './audioPlayer';
import { createAudioTransport, type AudioTransportStatus } from './createAudioTransport';

export interface AudioTransport {
  status: AudioTransportStatus;
  positionSeconds: number;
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
    ...useStore(store),
    play,
    toggle,
    stop,
    seekTo: (seconds) => seekTo(seconds, durationSeconds),
    seekBy: (seconds) => seekTo(getActivePlaybackSeconds() + seconds, durationSeconds),
  };
}
