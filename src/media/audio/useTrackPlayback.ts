import { obtainMediaFile, removeCachedMediaFile } from '@/media/mediaFileCache';
import { isUnplayableFile } from '@/platform/audio/PlaybackError';
import { useAction } from '@/ui/useAction';
import { preparePlayer } from './audioPlayer';
import { playbackFailureText } from './playbackFailureText';
import { useAudioTransport, type AudioTransport } from './useAudioTransport';

interface Track {
  musicId: string;
  /** Where the file is downloaded from when it isn't cached. */
  path: string;
  durationSeconds?: number;
  /** The text for a failure that has none of its own. */
  fallbackError: string;
}

/** The props of an `AudioPlayerCard` that plays a generated track from the media file cache. */
export function useTrackPlayback({ musicId, path, durationSeconds, fallbackError }: Track): {
  transport: AudioTransport;
  error: string | undefined;
  onPlay: () => void;
} {
  const transport = useAudioTransport(durationSeconds);
  const starting = useAction(
    async () => {
      preparePlayer();
      try {
        await transport.play((await obtainMediaFile('music', musicId, path)).uri);
      } catch (failure) {
        if (isUnplayableFile(failure)) removeCachedMediaFile('music', musicId);
        throw failure;
      }
    },
    (failure) => playbackFailureText(failure, fallbackError),
    { mayFailUnseen: true },
  );

  // The whole file is downloaded first, and the card shows that wait as loading too.
  const status = starting.busy && transport.status === 'idle' ? 'loading' : transport.status;
  return { transport: { ...transport, status }, error: starting.error ?? undefined, onPlay: () => starting.run() };
}
