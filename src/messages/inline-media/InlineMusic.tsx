import { mediaItemStreamPath } from '@/core/media/mediaPaths';
import { useTranslation } from '@/i18n/useTranslation';
import { AudioPlayerCard } from '@/media/audio/AudioPlayerCard';
import { useTrackPlayback } from '@/media/audio/useTrackPlayback';
import { useKeepRowMounted } from '@/messages/list/pinnedRows';

type Props = { musicId: string; prompt?: string; durationSeconds?: number; rowKey: string };

export function InlineMusic({ musicId, prompt, durationSeconds, rowKey }: Props) {
  const { t } = useTranslation();
  const fallbackError = t('common.chat.inlineMedia.playbackFailed');
  const path = mediaItemStreamPath('music', musicId);
  const playback = useTrackPlayback({ musicId, path, durationSeconds, fallbackError });
  // A card that unmounts stops its track.
  useKeepRowMounted(rowKey, playback.transport.status !== 'idle');

  const title = prompt || t('common.chat.inlineMedia.generatedTrack');
  return <AudioPlayerCard title={title} durationSeconds={durationSeconds} {...playback} />;
}
