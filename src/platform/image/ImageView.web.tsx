import type { ImageViewProps } from './ImageView';

export function ImageView({ source, fit, accessibilityLabel = '', onLoad, onError }: ImageViewProps) {
  return (
    <img
      src={source.uri}
      alt={accessibilityLabel}
      draggable={false}
      referrerPolicy="no-referrer"
      onLoad={onLoad}
      onError={onError}
      style={{ position: 'absolute', inset: 0, width: '100%', height: '100%', objectFit: fit }}
    />
  );
}
