import { useImperativeHandle, useLayoutEffect, useRef } from 'react';
import type { VideoViewProps } from './VideoView';

export function VideoView({ ref, source, autoPlay, accessibilityLabel, onPlay, onError }: VideoViewProps) {
  const element = useRef<HTMLVideoElement>(null);
  useImperativeHandle(ref, () => ({ pause: () => element.current?.pause() }), []);
  useLayoutEffect(() => {
    const video = element.current;
    if (!video || !autoPlay) return;
    // WebKit lets a video start long after a press only if it was loaded, even empty, within one.
    if (!source) return video.load();
    // The video replaces the play button that was pressed, and takes over its focus.
    if (document.activeElement === document.body) video.focus({ preventScroll: true });
    // WebKit ignores the `autoplay` attribute here. If it refuses this too, the video waits with its controls.
    video.play().catch(() => undefined);
  }, [autoPlay, source]);
  return (
    <video
      ref={element}
      src={source?.uri}
      hidden={!source}
      aria-label={accessibilityLabel}
      controls
      playsInline
      onPlaying={onPlay}
      onError={onError}
      style={{ position: 'absolute', inset: 0, width: '100%', height: '100%', objectFit: 'contain' }}
    />
  );
}
