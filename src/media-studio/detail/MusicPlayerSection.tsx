import { resolveMediaCoverArtUrl } from '@/core/media/library/libraryItems';
import { mediaItemStreamPath } from '@/core/media/mediaPaths';
import { asText, finiteNumber, type UnknownRecord } from '@/core/values/narrow';
import { useTranslation } from '@/i18n/useTranslation';
import { AudioPlayerCard } from '@/media/audio/AudioPlayerCard';
import { useTrackPlayback } from '@/media/audio/useTrackPlayback';
import { audio } from '@/platform/audio/audio';

let modeIsSet = false;

/** Tried once for each start of the app. Without it a track still plays, only not past the mute switch. */
async function ensurePlaybackAudioMode(): Promise<void> {
  if (modeIsSet) return;
  modeIsSet = true;
  await audio.setPlaybackMode().catch(() => {});
}

export function MusicPlayerSection({ id, music, title }: { id: string; music?: UnknownRecord; title: string }) {
  const { t } = useTranslation();
  const durationSeconds = finiteNumber(music?.duration_seconds);
  const playback = useTrackPlayback({
    musicId: id,
    path: mediaItemStreamPath('music', id),
    durationSeconds,
    fallbackError: t('common.mediaStudio.errors.playbackFailed'),
    beforePlay: ensurePlaybackAudioMode,
  });
  return (
    <AudioPlayerCard
      {...playback}
      title={title}
      subtitle={asText(music?.style) || asText(music?.provider)}
      coverArtUrl={resolveMediaCoverArtUrl(music)}
      durationSeconds={durationSeconds}
    />
  );
}
