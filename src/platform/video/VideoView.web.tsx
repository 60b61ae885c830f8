import { useImperativeHandle, useRef } from 'react';
import type { VideoViewProps } from './VideoView';

export function VideoView({ ref, source, autoPlay, accessibilityLabel, onPlay, onError }: VideoViewProps) {
  const element = useRef<HTMLVideoElement>(null);
  useImperativeHandle(ref, () => ({ pause: () => element.current?.pause() }), []);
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
