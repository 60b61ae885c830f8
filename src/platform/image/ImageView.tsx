import { Image } from 'expo-image';
import { StyleSheet } from 'react-native';

export interface ImageViewProps {
  /** A browser sends no headers. */
  source: { uri: string; headers?: Record<string, string> };
  fit: 'cover' | 'contain';
  /** Without one the image is decoration. */
  accessibilityLabel?: string;
  onLoad: () => void;
  onError: () => void;
}

/** An image that fills its parent. */
export function ImageView({ source, fit, accessibilityLabel, onLoad, onError }: ImageViewProps) {
  return (
    <Image
      source={source}
      contentFit={fit}
      cachePolicy="memory-disk"
      accessible={Boolean(accessibilityLabel)}
      accessibilityLabel={accessibilityLabel}
      onLoad={() => onLoad()}
      onError={() => onError()}
      style={StyleSheet.absoluteFill}
    />
  );
}
