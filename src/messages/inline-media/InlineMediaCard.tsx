import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { RUN_NOT_FOUND } from '@/core/media/inline/mediaRunState';
import { mediaItemStreamPath } from '@/core/media/mediaPaths';
import { isActiveMediaRunStatus } from '@/core/media/runs/mediaRun';
import { PLACEHOLDER_RUN_ID, type MediaMarkerType } from '@/core/message-list/mediaMarkers';
import { useTranslation } from '@/i18n/useTranslation';
import { MediaVideo } from '@/media/MediaVideo';
import { useRevealed } from '@/messages/list/revealInRow';
import { spacing } from '@/theme/scales';
import { InlineImage } from './InlineImage';
import { InlineMusic } from './InlineMusic';
import { FailureCard, Model3dCard, ProgressCard } from './statusCards';
import { useInlineMediaRun } from './useInlineMediaRun';

type Props = {
  mediaType: MediaMarkerType;
  runId: string;
  /** The list row that holds the card. */
  rowKey: string;
};

/** What stands in an answer in place of a media marker: the run's progress, then its result. */
export const InlineMediaCard = memo(function InlineMediaCard(props: Props) {
  const { runId, rowKey } = props;
  // The run may get its id before the card has been laid out.
  const [isNew] = useState(runId === PLACEHOLDER_RUN_ID);
  return (
    <View onLayout={useRevealed(rowKey, isNew)} style={styles.card}>
      <RunView key={runId} {...props} />
    </View>
  );
});

function RunView({ mediaType, runId, rowKey }: Props) {
  const { t } = useTranslation();
  const { state, retry } = useInlineMediaRun(mediaType, runId);
  const { status, imageId, musicId, videoId, prompt, error, fetchError } = state;
  const evicted = t('common.chat.inlineMedia.evicted');
  const failed = t('common.chat.inlineMedia.failed');
  const place = { isPicture: mediaType === 'image' };

  if (status === 'starting') return <ProgressCard mediaType={mediaType} text={t('common.chat.inlineMedia.starting')} />;
  if (isActiveMediaRunStatus(status)) {
    const text = state.statusMessage || t(`common.chat.inlineMedia.generating.${mediaType}`);
    return <ProgressCard mediaType={mediaType} text={text} progress={state.progress} />;
  }
  if (status === 'failed' || status === 'cancelled') return <FailureCard {...place} text={error || failed} />;
  if (status === 'error') {
    return (
      <FailureCard
        {...place}
        text={fetchError === RUN_NOT_FOUND ? evicted : error || fetchError || failed}
        onRetry={retry}
      />
    );
  }

  if (mediaType === 'image' && imageId) return <InlineImage imageId={imageId} prompt={prompt} />;
  if (mediaType === 'video' && videoId) return <MediaVideo uri={mediaItemStreamPath('video', videoId)} />;
  if (mediaType === 'music' && musicId) {
    return <InlineMusic musicId={musicId} prompt={prompt} durationSeconds={state.durationSeconds} rowKey={rowKey} />;
  }
  return mediaType === 'model3d' && status === 'completed' ? (
    <Model3dCard />
  ) : (
    <FailureCard {...place} text={evicted} />
  );
}

// On a tablet, a square picture as wide as the answer would be higher than the list.
const styles = StyleSheet.create({ card: { width: '100%', maxWidth: 420, marginVertical: spacing.sm } });
