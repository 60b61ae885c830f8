import { useVideoPlayer, VideoView as NativeVideoView } from 'expo-video';
import { useEffect, useEffectEvent, useImperativeHandle, type Ref } from 'react';
import { StyleSheet } from 'react-native';

export interface VideoHandle {
  pause(): void;
}

export interface VideoViewProps {
  ref: Ref<VideoHandle>;
  /** Null while it is being fetched: nothing shows yet. A browser sends no headers. */
  source: { uri: string; headers?: Record<string, string> } | null;
  autoPlay: boolean;
  accessibilityLabel: string;
  onPlay: () => void;
  onError: () => void;
}

/** A video with the platform's own controls that fills its parent. */
export function VideoView({ ref, source, autoPlay, accessibilityLabel, onPlay, onError }: VideoViewProps) {
  const player = useVideoPlayer(null);
  useImperativeHandle(ref, () => ({ pause: () => player.pause() }), [player]);
  const started = useEffectEvent(onPlay);
  const failed = useEffectEvent(onError);

  useEffect(() => {
    const subscriptions = [
      player.addListener('playingChange', ({ isPlaying }) => isPlaying && started()),
      player.addListener('statusChange', ({ status }) => status === 'error' && failed()),
    ];
    return () => subscriptions.forEach((subscription) => subscription.remove());
  }, [player]);

  useEffect(() => {
    if (!source) return undefined;
    let current = true;
    player.replaceAsync(source).then(
      () => current && autoPlay && player.play(),
      () => current && failed(),
    );
    return () => void (current = false);
  }, [player, source, autoPlay]);

  if (!source) return null;
  return (
    <NativeVideoView
      player={player}
      nativeControls
      fullscreenOptions={{ enable: true }}
      contentFit="contain"
      accessibilityLabel={accessibilityLabel}
      style={StyleSheet.absoluteFill}
    />
  );
}
