import { useEffect, useRef, useState, type RefObject } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { VideoView, type VideoHandle } from '@/platform/video/VideoView';
import { fixedColors } from '@/theme/fixedColors';
import { radius, spacing } from '@/theme/scales';
import { IconButton } from '@/ui/buttons/IconButton';
import { AlertText } from '@/ui/feedback/AlertText';
import { IconPlayerPlayFilled, IconRefresh } from '@/ui/icons';
import { getActiveAudioUrl, stopActiveAudio, subscribeToActiveAudio } from './audio/audioPlayer';
import { MediaImage } from './MediaImage';
import { forgetObjectUrl } from './objectUrls';
import { useAuthorizedSource, viewsStreamSources } from './useAuthorizedSource';

type Props = {
  /** A portal path, an absolute address or a local one. */
  uri: string;
  /** A picture for the frame while the video isn't loaded. */
  poster?: string;
  /** Replaces the general text for a video that can't be played. */
  failureMessage?: string;
  /** Without a height of its own the frame is 16:9. */
  style?: StyleProp<ViewStyle>;
};

let lastStarted: RefObject<VideoHandle | null> | undefined;

/** A video that may need the user's token. It never sounds together with another video or the audio player. */
export function MediaVideo({ uri, poster, failureMessage, style }: Props) {
  const [attempt, setAttempt] = useState(0);
  const hasHeight = StyleSheet.flatten(style)?.height !== undefined;
  return (
    <View accessibilityIgnoresInvertColors style={[styles.frame, !hasHeight && styles.wide, style]}>
      <Content
        key={`${uri}:${attempt}`}
        uri={uri}
        poster={poster}
        failureMessage={failureMessage}
        isRetry={attempt > 0}
        onRetry={() => setAttempt(attempt + 1)}
      />
    </View>
  );
}

function Content({ uri, poster, failureMessage, isRetry, onRetry }: Props & { isRetry: boolean; onRetry: () => void }) {
  const { t } = useTranslation();
  const video = useRef<VideoHandle>(null);
  const [pressed, setPressed] = useState(isRetry);
  const [failed, setFailed] = useState(false);
  const isWanted = pressed || viewsStreamSources;
  const fail = () => {
    forgetObjectUrl(uri);
    setFailed(true);
  };
  const source = useAuthorizedSource(isWanted ? uri : undefined, fail);

  useEffect(() => subscribeToActiveAudio(() => getActiveAudioUrl() && video.current?.pause()), []);

  function silenceOthers() {
    stopActiveAudio();
    if (lastStarted !== video) lastStarted?.current?.pause();
    lastStarted = video;
  }

  if (failed) {
    return (
      <>
        <AlertText color={fixedColors.white} style={styles.failure}>
          {failureMessage ?? t('common.chat.inlineMedia.playbackFailed')}
        </AlertText>
        <IconButton {...roundButton} icon={IconRefresh} accessibilityLabel={t('common.ui.retry')} onPress={onRetry} />
      </>
    );
  }
  return (
    <>
      {/* Some browsers play only a video that was there at the press, so it is rendered before its file is fetched. */}
      {(source || pressed) && (
        <VideoView
          ref={video}
          source={source}
          autoPlay={pressed}
          accessibilityLabel={t('common.ui.player.video')}
          onPlay={silenceOthers}
          onError={fail}
        />
      )}
      {!source && (
        <>
          {poster !== undefined && !viewsStreamSources && (
            <MediaImage uri={poster} fit="contain" style={styles.poster} />
          )}
          <IconButton
            {...roundButton}
            icon={IconPlayerPlayFilled}
            accessibilityLabel={t('common.ui.player.playVideo')}
            loading={isWanted}
            onPress={() => setPressed(true)}
          />
        </>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  frame: {
    width: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.md,
    overflow: 'hidden',
    borderRadius: radius.md,
    backgroundColor: fixedColors.black,
  },
  failure: { paddingHorizontal: spacing.md, textAlign: 'center' },
  wide: { aspectRatio: 16 / 9 },
  poster: { position: 'absolute', inset: 0, opacity: 0.6 },
  button: { backgroundColor: fixedColors.controlOnMedia },
});

const roundButton = { size: 56, iconSize: 24, color: fixedColors.white, style: styles.button };
