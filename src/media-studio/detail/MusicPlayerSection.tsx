import { resolveMediaCoverArtUrl } from '@/core/media/library/libraryItems';
import { mediaItemStreamPath } from '@/core/media/mediaPaths';
import { asText, finiteNumber, type UnknownRecord } from '@/core/values/narrow';
import { useTranslation } from '@/i18n/useTranslation';
import { AudioPlayerCard } from '@/media/audio/AudioPlayerCard';
import { useTrackPlayback } from '@/media/audio/useTrackPlayback';

export function MusicPlayerSection({ id, music, title }: { id: string; music?: UnknownRecord; title: string }) {
  const { t } = useTranslation();
  const durationSeconds = finiteNumber(music?.duration_seconds);
  const playback = useTrackPlayback({
    musicId: id,
    path: mediaItemStreamPath('music', id),
    durationSeconds,
    fallbackError: t('common.mediaStudio.errors.playbackFailed'),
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
