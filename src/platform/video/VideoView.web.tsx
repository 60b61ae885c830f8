import { useImperativeHandle, useLayoutEffect, useRef } from 'react';
import type { VideoViewProps } from './VideoView';

export function VideoView({ ref, source, autoPlay, accessibilityLabel, onPlay, onError }: VideoViewProps) {
  const element = useRef<HTMLVideoElement>(null);
  useImperativeHandle(ref, () => ({ pause: () => element.current?.pause() }), []);
  useLayoutEffect(() => {
    // The video replaces the play button that was pressed, and takes over its focus.
    if (autoPlay && document.activeElement === document.body) element.current?.focus({ preventScroll: true });
  }, [autoPlay]);
  return (
    <video
      ref={element}
      src={source.uri}
      aria-label={accessibilityLabel}
      controls
      playsInline
      autoPlay={autoPlay}
      onPlay={onPlay}
      onError={onError}
      style={{ position: 'absolute', inset: 0, width: '100%', height: '100%', objectFit: 'contain' }}
    />
  );
}
